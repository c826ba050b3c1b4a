import { actions as userActions } from '#app/core/user/userService.ts';
import { requireUser } from '#app/data/queue/queueAction.ts';
import { until } from '#app/helpers/utils.ts';
import type { AppThunk } from '#app/types/state.ts';
import { registeredApi } from '#modules/registration/shared/registeredApi.ts';

/** Cancels the user's registration to the event. Resolves with false if the server refuses. */
export const unregisterCurrentUser = (): AppThunk<Promise<boolean>> => async (dispatch, getState) => {
  const managers = getState().event.requestManagers;
  if (!managers) throw new Error('no event to unregister from');
  const { detail, data } = requireUser(getState);
  const response = await registeredApi.unregister(managers, detail.id);
  if (!response?.unregistered) return false;

  const user = getState().user.currentUser;
  if (user?.data !== data) return true;
  await dispatch(userActions.updateCurrentUser({ ...user.detail, isRegistered: false }));
  // A sync does nothing while another one runs, and the running one may bring back the registration.
  until(
    () => !data.syncInProgess,
    () => dispatch(userActions.syncCurrentUser(true)),
    100,
  );
  return true;
};
