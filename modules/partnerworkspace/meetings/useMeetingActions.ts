/*
 * Bundles the actions on meetings that the workspace's cards and rows offer. Showing a person and
 * opening the request dialog go through the store, while cancelling and reminding share one path:
 * confirm, look up the latest state, post, reload. Both of these start from the meeting as shown
 * on screen, which may be older than the server's, hence the lookup before the post.
 */
import { useMemo } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { confirmModal } from '#app/components/overlays/confirmModal.tsx';
import { reportSaveFailure } from '#app/components/overlays/failures.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { unlessDone } from '#app/helpers/async/unlessDone.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { personIdOf } from '#app/helpers/records/participants.ts';
import { useAppStore } from '#app/helpers/storeHooks.ts';
import type { Meeting, Person } from '#app/types/records.ts';
import {
  businessMeetingPersonProvider,
  defaultMeetingTitle,
} from '#modules/networking/shared/businessMeetings.ts';
import { contactRequestActions } from '#modules/networking/shared/contactRequestActions.ts';
import { partnerActions } from '../shared/partnerActions.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { decisionText, findMeeting } from './latestMeeting.ts';
import { mainAttendee } from './participants.ts';

export type MeetingActions = ReturnType<typeof useMeetingActions>;

/** What the cards and rows of a bloc can do. `refreshGrid` reloads the bloc after a change. */
export function useMeetingActions(refreshGrid: () => void) {
  const { context, rm, exhibitorId } = useWorkspace();
  const popovermgr = useInjected('popovermgr');
  const store = useAppStore();
  const texts = useI18nResource();
  // The actions keep their identity until a dependency changes. A caller that passes a new
  // `refreshGrid` on each render gets new actions each time.
  return useMemo(() => {
    const exhibitor = context.exhibitor ?? { id: exhibitorId };
    const personProvider = businessMeetingPersonProvider(rm, exhibitorId);

    // With `meeting` null the dialog starts a new request; otherwise it works on the given one.
    // `refreshGrid` is handed along for the dialog to call.
    const openModal = (personId: string, meeting: Meeting | null, titleProvider?: () => string) =>
      store.dispatch(
        partnerActions.sendBusinessMeetingRequest(
          personId,
          { customcontext: context },
          store.getState().event,
          texts,
          personProvider,
          meeting,
          refreshGrid,
          titleProvider,
        ),
      );

    /** Resolves with false if the user does not confirm, or did not know of a decision about the meeting. */
    const confirmed =
      (
        message: string,
        post: typeof partnerFrontApi.cancelMeeting,
        isDone: (after: Meeting, before: Meeting | undefined) => boolean,
      ) =>
      async (shown: Meeting) => {
        if (!(await confirmModal(popovermgr, { title: 'partnerwrk.modal.confirm', message }))) return false;
        // Asks anew on each call, because it serves both the state before the post and the state
        // after it.
        const find = () => findMeeting(rm, exhibitorId, shown.id);
        // A failed lookup does not stop the action: `latest` is then undefined and the comparison
        // of states is skipped.
        const latest = await find().catch(() => undefined);
        // Someone has changed the status since the list was read, for example from "Requested" to
        // "Canceled". The user is told and sees fresh rows instead of acting on the old state.
        if (latest && latest.status !== shown.status) {
          renderToast(decisionText(texts, latest));
          refreshGrid();
          return false;
        }
        // `isDone` compares the meeting after the post with the one before it. If the meeting is
        // no longer found, the one on screen stands in for it.
        await unlessDone(
          () => post(rm, exhibitorId, shown.id),
          async () => isDone((await find()) ?? shown, latest),
        )
          .catch(reportSaveFailure(texts))
          .finally(refreshGrid);
        // Means that the user went ahead, not that the post succeeded: a failure handled by the
        // `catch` above also leads here.
        return true;
      };

    return {
      async showPerson(personId: string, canContact: boolean) {
        await store.dispatch(
          contactRequestActions.showBusinessMeetingUser(personId, context, personProvider, canContact),
        );
        // The person's page does not tell whether a meeting was requested from it.
        if (canContact) refreshGrid();
      },
      // The default title is passed as a function, so it is only built when the dialog asks for
      // it.
      request: (person: Person) =>
        openModal(person.id, null, () => defaultMeetingTitle(texts, exhibitor, person)),
      /** Accepts or edits, whichever the meeting calls for. */
      open(meeting: Meeting) {
        // Without a main attendee there is nobody to address, so no dialog opens and the falsy
        // value is returned.
        const attendee = mainAttendee(meeting, exhibitorId);
        return attendee && openModal(personIdOf(attendee), meeting);
      },
      cancel: confirmed(
        'partnerwrk.modal.confirm.cancelmeeting',
        partnerFrontApi.cancelMeeting,
        ({ status }) => status === 'Canceled',
      ),
      sendAgain: confirmed(
        'partnerwrk.modal.confirm.contactagainmeeting',
        partnerFrontApi.sendRequestAgainBusinessMeetingRequest,
        // The list may have been read before a colleague's reminder.
        (after, before) => before !== undefined && after.lastContactDate !== before.lastContactDate,
      ),
    };
  }, [context, rm, exhibitorId, popovermgr, refreshGrid, store, texts]);
}
