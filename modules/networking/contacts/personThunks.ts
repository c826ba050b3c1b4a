/** What the buttons on a person do that needs the store. */
import '../discussions/texts/register.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { actions as userActions } from '#app/core/user/userService.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { DiscussionThread, Exhibitor, Person } from '#app/types/records.ts';
import type { AppState, AppThunk } from '#app/types/state.ts';
import { businessMeetingPersonProvider, defaultMeetingTitle } from '../shared/businessMeetings.ts';
import { contactRequestActions } from '../shared/contactRequestActions.ts';
import { networkingActions } from '../shared/networkingActions.ts';
import { findThreadWith } from '../shared/threads.ts';

const threadWith = ({ user: { currentUser }, event }: AppState, { id }: Person) =>
  currentUser ? findThreadWith(currentUser.data, id, event.detail?.timeZone) : undefined;

/** The server opens a discussion when it learns of the consent, so one may have to be fetched, or not be there yet. */
const fetchThreadWith =
  (person: Person): AppThunk<Promise<DiscussionThread | undefined>> =>
  async (dispatch, getState) => {
    if (!threadWith(getState(), person)) await dispatch(userActions.syncCurrentUser());
    const thread = threadWith(getState(), person);
    if (!thread) renderToast(getI18nResource(getState()).translate('discussionthreads.notready'));
    return thread;
  };

export const openDiscussionWith =
  (person: Person): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const thread = await dispatch(fetchThreadWith(person));
    if (thread) dispatch(contactRequestActions.showDiscussion(thread));
  };

/** Resolves with the id of the thread in which the request was sent, if it was. */
export const requestMeetingWith =
  (person: Person): AppThunk<Promise<string | undefined>> =>
  async (dispatch, getState) => {
    const thread = (await dispatch(fetchThreadWith(person)))?.thread;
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
