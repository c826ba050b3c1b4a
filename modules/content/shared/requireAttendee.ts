import { loginActions, registrationActions } from '#app/core/messages/userMessageService.ts';
import type { AppThunk, CurrentUser } from '#app/types/state.ts';

/**
 * Returns the user if they are signed in and registered for the event. Otherwise opens the matching prompt at the
 * anchor, with the text "<textPrefix>.requirelogin" or "<textPrefix>.requireregistration".
 */
export const requireAttendee =
  (textPrefix: string, anchor: Element | null | undefined): AppThunk<CurrentUser | undefined> =>
  (dispatch, getState) => {
    const { currentUser } = getState().user;
    if (currentUser?.detail.id && currentUser.detail.isRegistered) return currentUser;
    dispatch(
      currentUser
        ? registrationActions.notifyRequireRegistration(`${textPrefix}.requireregistration`, anchor)
        : loginActions.notifyRequireLogin(`${textPrefix}.requirelogin`, anchor),
    );
    return undefined;
  };
