/*
 * Shows the profile form as a wizard step and saves the draft before moving on. Unlike the
 * interest step, it waits for the save, so a failed one can keep the user on the form.
 */
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { ProfileForm } from '../profile/ProfileForm.tsx';
import { useProfileDraft } from '../profile/useProfileDraft.ts';
import { useSaveToast } from '../profile/useSaveToast.ts';
import { type OnBoardingStepProps, titleId } from './onboardingSteps.ts';

/** "Next" also shows while the form cannot be loaded, so that a user who is offline can go on. */
export function OnBoardingProfile({ formTemplateId, moveNext }: OnBoardingStepProps) {
  const { isChanged, save, formProps } = useProfileDraft();
  const toast = useSaveToast();

  async function next() {
    // An unchanged draft skips the save and moves on. Otherwise the result of the save decides: a
    // truthy one moves on, a falsy one stays. A rejected save is replaced by what toast.failed
    // returns, so that value decides in its place.
    if (!isChanged || (await save().catch((error) => toast.failed(error, 'onlineform.savefailed'))))
      moveNext();
  }

  return (
    <div className="onboarding-profile">
      <AppTextLabel
        component="h2"
        id={titleId}
        className="title"
        i18n="networking.onboarding.profile.title"
      />
      <AppTextLabel component="p" className="description" i18n="networking.onboarding.profile.desc" />
      <ProfileForm formTemplateId={formTemplateId} {...formProps} />
      <div className="onboardingactions bloc-defaultbg">
        <AsyncButton className="btnnext" onClick={next}>
          <AppTextLabel i18n="actions.next" />
        </AsyncButton>
      </div>
    </div>
  );
}
