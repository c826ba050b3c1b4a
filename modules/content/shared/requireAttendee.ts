import { loginActions, registrationActions } from '#app/core/messages/userMessageService.ts';
import type { AppThunk, CurrentUser } from '#app/types/state.ts';

/** Why each action needs an attendee. */
const reasons = {
  attendeetoexhibitormeeting: {
    loginTextKey: 'attendeetoexhibitormeeting.requirelogin',
    registrationTextKey: 'attendeetoexhibitormeeting.requireregistration',
  },
  contactdetail: {
    loginTextKey: 'contactdetail.requirelogin',
    registrationTextKey: 'contactdetail.requireregistration',
  },
  sessionevaluation: {
    loginTextKey: 'sessionevaluation.requirelogin',
    registrationTextKey: 'sessionevaluation.requireregistration',
  },
  sessionfavorite: {
    loginTextKey: 'sessionfavorite.requirelogin',
    registrationTextKey: 'sessionfavorite.requireregistration',
  },
};

/**
 * Returns the user if they are signed in and registered for the event. Otherwise opens the matching prompt at the
 * anchor.
 */
export const requireAttendee =
  (action: keyof typeof reasons, anchor: Element | null | undefined): AppThunk<CurrentUser | undefined> =>
  (dispatch, getState) => {
    const { currentUser } = getState().user;
    if (currentUser?.detail.id && currentUser.detail.isRegistered) return currentUser;
    dispatch(
      currentUser
        ? registrationActions.notifyRequireRegistration(reasons[action].registrationTextKey, anchor)
        : loginActions.notifyRequireLogin(reasons[action].loginTextKey, anchor),
    );
    return undefined;
  };
