import { requireUser } from '#app/data/queue/queueAction.ts';
import type { AppThunk } from '#app/types/state.ts';
import { refreshUser } from '#modules/registration/shared/refreshUser.ts';
import { registeredApi } from '#modules/registration/shared/registeredApi.ts';

/** Cancels the user's registration to the event. Resolves with false if the server refuses. */
export const unregisterCurrentUser = (): AppThunk<Promise<boolean>> => async (dispatch, getState) => {
  const managers = getState().event.requestManagers;
  if (!managers) throw new Error('no event to unregister from');
  const { detail, data } = requireUser(getState);
  const response = await registeredApi.unregister(managers, detail.id);
  if (!response?.unregistered) return false;

  if (getState().user.currentUser?.data === data) await dispatch(refreshUser({ isRegistered: false }));
  return true;
};
