/** What the buttons on a person do that needs the store. */
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { Exhibitor, Person } from '#app/types/records.ts';
import type { AppState, AppThunk } from '#app/types/state.ts';
import { businessMeetingPersonProvider, defaultMeetingTitle } from '../shared/businessMeetings.ts';
import { contactRequestActions } from '../shared/contactRequestActions.ts';
import { networkingActions } from '../shared/networkingActions.ts';
import { findThreadWith } from '../shared/threads.ts';

const threadWith = ({ user: { currentUser }, event }: AppState, { id }: Person) =>
  currentUser ? findThreadWith(currentUser.data, id, event.detail?.timeZone) : undefined;

export const openDiscussionWith =
  (person: Person): AppThunk =>
  (dispatch, getState) => {
    const thread = threadWith(getState(), person);
    if (thread) dispatch(contactRequestActions.showDiscussion(thread));
  };

/** Resolves with the id of the thread in which the request was sent, if it was. */
export const requestMeetingWith =
  (person: Person): AppThunk<Promise<string | undefined>> =>
  async (dispatch, getState) => {
    const thread = threadWith(getState(), person)?.thread;
    if (!thread) return undefined;
    const sent = await dispatch(networkingActions.sendMeetingRequest(getI18nResource(getState()), thread));
    return sent ? thread.id : undefined;
  };

/** What the partner workspace adds to the data context of a person's modal. */
export interface BusinessMeetingsContext {
  fromBusinessMeetings?: boolean;
  canContactBusinessMeeting?: boolean;
  exhibitor?: Exhibitor;
}

/** Requests a meeting on behalf of the exhibitor whose workspace is open. */
export const requestBusinessMeetingWith =
  (person: Person, datacontext: PageDataContext): AppThunk =>
  (dispatch, getState) => {
    const { event } = getState();
    const { requestManagers } = event;
    const { exhibitor } = datacontext.customcontext as BusinessMeetingsContext;
    if (!exhibitor || !requestManagers) return;
    const texts = getI18nResource(getState());
    dispatch(
      contactRequestActions.sendBusinessMeetingRequest(
        person.id,
        datacontext,
        event,
        texts,
        businessMeetingPersonProvider(requestManagers, exhibitor.id),
        null,
        null,
        () => defaultMeetingTitle(texts, exhibitor, person),
      ),
    );
  };
