import { loginActions } from '#app/core/messages/userMessageService.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import type { PersonDetailActions } from '#app/shell/person/PersonDetailContext.ts';
import { contactRequestActions } from '../contactRequestActions.ts';

/**
 * Returns a function that opens a person's detail: in `openDetail` if given, else in a new modal. A visitor gets the
 * sign-in prompt at the anchor.
 */
export function useOpenPerson(navigateToNextOnContact = false, openDetail?: PersonDetailActions | null) {
  const dispatch = useAppDispatch();
  const isSignedIn = useAppSelector(({ user }) => Boolean(user.currentUser));
  return (personId: string, anchor: Element): void => {
    if (!isSignedIn) dispatch(loginActions.notifyRequireLogin('contactdetail.requirelogin', anchor));
    else if (openDetail) openDetail.openPerson(personId, navigateToNextOnContact);
    else dispatch(contactRequestActions.showUser(personId, navigateToNextOnContact));
  };
}
