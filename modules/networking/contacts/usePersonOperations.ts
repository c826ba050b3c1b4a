/*
 * Gives each operation on a person a function that dispatches the matching thunk or queued action
 * and then navigates where needed. In a modal that walks through the recommendations, a request or
 * a removal moves on to the next person. State is read from the store when a button is clicked, so
 * the hook does not subscribe to it.
 */
import { useContext } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { actions as queueActions } from '#app/data/queue/actionQueueService.ts';
import { contactRequestActions as queuedRequests } from '#app/data/queue/actions/contactRequestActionsQueue.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppDispatch, useAppStore } from '#app/helpers/storeHooks.ts';
import { PersonDetailContext } from '#app/shell/person/PersonDetailContext.ts';
import type { Person } from '#app/types/records.ts';
import { contactRequestActions } from '../shared/contactRequestActions.ts';
import { networkingUrls } from '../shared/networkingUrls.ts';
import { getNextRecommandation, type Operation } from './personActionRules.ts';
import { openDiscussionWith, requestMeetingWith } from './personThunks.ts';

/** The operations of a person's detail, on a page or in the modal. */
export function usePersonOperations(person: Person): Record<Operation, () => unknown> {
  const store = useAppStore();
  const dispatch = useAppDispatch();
  const modal = useContext(PersonDetailContext);
  const urlservice = useInjected('urlservice');
  const { history } = useRouter();

  /** To be called before the operation, which takes the person off the recommendations. */
  function findNext(): string | undefined {
    const data = store.getState().user.currentUser?.data;
    return data && modal?.navigateToNextOnContact ? getNextRecommandation(data, person.id) : undefined;
  }

  return {
    async request() {
      // The next person must be found before sending. With recommendations a, b, c and b on
      // screen, this gives c. Once a request to b exists, the search would start over and give a.
      const next = findNext();
      const isSent = await dispatch(contactRequestActions.addRequestModal(null, person));
      // If the dialog ends without a request being sent, the current person stays open.
      if (isSent && next) modal?.openPerson(next, true);
    },
    ignore() {
      const next = findNext();
      // The removal is started but not awaited, so the page moves on at once. The promise is
      // returned at the end for the button to follow.
      const removal = dispatch(queueActions.removeFromRecommandations(person.id));
      if (next) modal?.openPerson(next, true);
      else if (modal) modal.close();
      // On the first page, Back would leave the app. In a phone shell there is no such position.
      else if (window.history.state?.idx !== 0) history.back();
      return removal;
    },
    accept: () => dispatch(queuedRequests.acceptContactRequest(person.id)),
    decline: () => dispatch(queuedRequests.declineContactRequest(person.id)),
    message: () => dispatch(openDiscussionWith(person)),
    async meeting() {
      // Without a thread, or when no request was sent, there is no id and the user stays on this
      // page.
      const threadId = await dispatch(requestMeetingWith(person));
      if (threadId) history.push(networkingUrls.discussion(store.getState().event, urlservice, threadId));
    },
    myProfile: () => history.push(networkingUrls.myprofile(store.getState().event, urlservice)),
  };
}
