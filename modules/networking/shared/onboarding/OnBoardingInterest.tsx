/*
 * Lets the user choose interests and passes them to the action queue on "Next". The editor reports
 * a whole new preferences object at each change; it is kept here until the click, together with
 * the preferences that were stored when the step opened.
 */
import { useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { actions as actionQueueActions } from '#app/data/queue/actionQueueService.ts';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { useAppSelector, useAppStore } from '#app/helpers/storeHooks.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { NetworkingPreferences } from '#app/types/records.ts';
import { NetworkingPreferencesEditor } from '../preferences/NetworkingPreferencesEditor.tsx';
import { useSaveToast } from '../profile/useSaveToast.ts';
import { type OnBoardingStepProps, titleId } from './onboardingSteps.ts';

export function OnBoardingInterest({ event, moveNext }: OnBoardingStepProps) {
  const { networkingPreferences } = useBoundActions(actionQueueActions);
  const toast = useSaveToast();
  const i18n = useAppSelector((state) => state.i18n);
  const { getState } = useAppStore();
  // Read once, without subscribing to the store, so that the state before the edits stays the same
  // object until it is sent along with them. A user without preferences starts from an empty
  // object.
  const [stored] = useState(() => getState().user.currentUser?.detail.preferences ?? {});
  // Stays undefined until the first change, which also makes it the sign that there is something
  // to save and that leaving needs the guard.
  const [edited, setEdited] = useState<NetworkingPreferences>();

  function next() {
    // Not awaited: the wizard moves on at once and a failure is reported by the toast. Without a
    // change nothing is sent.
    if (edited) networkingPreferences(edited, stored).catch(toast.failed);
    moveNext();
  }

  return (
    <div className="onboarding-interest">
      <LeaveGuard when={edited !== undefined} />
      <AppTextLabel
        component="h2"
        id={titleId}
        className="title"
        i18n="networking.onboarding.interest.title"
      />
      <AppTextLabel component="p" className="description" i18n="networking.onboarding.interest.desc" />
      <NetworkingPreferencesEditor
        event={event}
        i18n={i18n}
        preferences={edited ?? stored}
        eventThemeTemplate={findFieldTemplate(event.data, 'EventTheme')?.template}
        onChange={setEdited}
      />
      <div className="onboardingactions bloc-defaultbg">
        <button type="button" className="btnnext" onClick={next}>
          <AppTextLabel i18n="actions.next" />
        </button>
      </div>
    </div>
  );
}
