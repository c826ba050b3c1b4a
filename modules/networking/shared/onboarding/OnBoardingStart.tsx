/*
 * Asks whether the user wants to take part in networking. Both answers go to the action queue; a
 * yes then leads to the next step, while a no closes the wizard, so the later steps are seen only
 * after a yes.
 */
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { actions as actionQueueActions } from '#app/data/queue/actionQueueService.ts';
import { getVisualConfiguration } from '#app/data/storage/templateGetters.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import { useSaveToast } from '../profile/useSaveToast.ts';
import { type OnBoardingStepProps, titleId } from './onboardingSteps.ts';

export function OnBoardingStart({ event, moveNext, onCompleted }: OnBoardingStepProps) {
  const { allowNetworking } = useBoundActions(actionQueueActions);
  const toast = useSaveToast();
  const visual = getVisualConfiguration(event.data);
  // An empty logo counts as none, which ?? would not do: the splash screen's logo is then tried,
  // and without either the image is left out.
  const logo = visual?.global?.eventLogo || visual?.splashscreen?.logo;

  function answer(isAllowed: boolean) {
    // The wizard does not wait for the answer to be processed. If that fails, the toast tells the
    // user, who may be on the next step by then.
    allowNetworking(isAllowed).catch(toast.failed);
    if (isAllowed) moveNext();
    else onCompleted();
  }

  return (
    <div className="onboarding-start">
      {logo && <img className="eventlogo" src={logo} alt="" />}
      <AppTextLabel component="h1" id={titleId} className="title" i18n="networking.onboarding.title" />
      <AppLabel component="div" className="description" i18n="networking.onboarding.desc" />
      <div className="actions">
        <button type="button" onClick={() => answer(true)}>
          <AppTextLabel i18n="networking.onboarding.approve" />
        </button>
        <button type="button" className="reject plainbtn" onClick={() => answer(false)}>
          <AppTextLabel i18n="networking.onboarding.reject" />
        </button>
      </div>
    </div>
  );
}
