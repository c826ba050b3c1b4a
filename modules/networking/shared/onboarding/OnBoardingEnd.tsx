/*
 * Ends the wizard: it starts a sync of the recommendations when it appears, and its button closes
 * the wizard and then opens the networking page. The close button in the wizard's corner only
 * closes, without that navigation.
 */
import { useEffect } from 'react';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useRouter } from '#app/components/router.tsx';
import { syncCollection } from '#app/core/user/currentUserSync.ts';
import { syncFastContactRecommandations } from '#app/data/sync/syncUserRecommandations.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { type OnBoardingStepProps, titleId } from './onboardingSteps.ts';

/** Milliseconds for the modal to let go of the history before the next page opens. */
const navigationDelay = 50;

export function OnBoardingEnd({ onCompleted }: OnBoardingStepProps) {
  const dispatch = useAppDispatch();
  const { history } = useRouter();
  const urlservice = useInjected('urlservice');
  useEffect(() => {
    // Started on mount and not on the click, so the sync is already under way when the user opens
    // the next page.
    dispatch(syncCollection(syncFastContactRecommandations, false));
  }, [dispatch]);

  function close() {
    onCompleted();
    // The timer is not tied to this component. The page must still open after onCompleted has
    // taken the wizard away, so a cleanup on unmount would cancel the navigation.
    setTimeout(() => history.push(urlservice.pageUrl('me/networking')), navigationDelay);
  }

  return (
    <div className="onboarding-end">
      <i className="medallion velmar-party-popper" />
      <AppTextLabel component="h1" id={titleId} className="title" i18n="networking.onboarding.end.title" />
      <AppLabel component="div" className="description" i18n="networking.onboarding.end.desc" />
      <div className="actions">
        <button type="button" onClick={close}>
          <AppTextLabel i18n="actions.close" />
        </button>
      </div>
    </div>
  );
}
