/*
 * Hands the event, user, message and tracking actions to the data layer, which can then call them
 * through the port without importing the services itself. It has to run before a sync or the
 * action queue needs one of them.
 */
import { dataPort } from '#app/data/dataPort.ts';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import { actions as eventActions, syncActions } from '../event/eventService.ts';
import { loginActions, registrationActions } from '../messages/userMessageService.ts';
import { tracker } from '../tracking/trackingService.ts';
import { actions as userActions } from '../user/userService.ts';

/** Fills the data port, through which the syncs and the action queue call the services. */
export function connectData(): void {
  // The import sits inside a function, so the module is only requested when the queue asks for its
  // handlers.
  actionQueue.loadHandlers = () => import('#app/data/sync/queueRuns.ts');
  dataPort.set({
    getEventRequestManager: eventActions.getEventRequestManager,
    syncCurrentEvent: eventActions.syncCurrentEvent,
    syncEventMessages: syncActions.syncEventMessages,
    setCurrentUser: userActions.setCurrentUser,
    syncCurrentUser: userActions.syncCurrentUser,
    syncCurrentUserLeads: userActions.syncCurrentUserLeads,
    syncCurrentUserMeetings: userActions.syncCurrentUserMeetings,
    // The tracker takes dispatch and getState as its first arguments; this turns the call into a
    // thunk that can be dispatched like the other entries.
    trackAction: (category, action, label) => (dispatch, getState) =>
      tracker.trackAction(dispatch, getState, category, action, label),
    notifyRequireLogin: loginActions.notifyRequireLogin,
    notifyRequireRegistration: registrationActions.notifyRequireRegistration,
  });
}
