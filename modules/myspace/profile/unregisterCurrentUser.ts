import { requireUser } from '#app/data/queue/queueAction.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppThunk } from '#app/types/state.ts';
import { refreshUser } from '#modules/registration/shared/refreshUser.ts';
import { registeredApi } from '#modules/registration/shared/registeredApi.ts';

/** Whether the server says that the user is registered. It rejects what is no JSON, such as a wifi's login page. */
async function isStillRegistered(managers: RequestManagers): Promise<boolean> {
  const person = await registeredApi.getme(managers);
  if (person instanceof Response) throw new Error('the response is not a person');
  return Boolean(person?.isRegistered);
}

/**
 * Cancels the user's registration to the event. Resolves with false if the server refuses. It also refuses a second
 * request after a first one whose response was lost, so a failure or a refusal counts only if the user is still
 * registered.
 */
export const unregisterCurrentUser = (): AppThunk<Promise<boolean>> => async (dispatch, getState) => {
  const managers = getState().event.requestManagers;
  if (!managers) throw new Error('no event to unregister from');
  const { detail, data } = requireUser(getState);
  try {
    const response = await registeredApi.unregister(managers, detail.id);
    if (!response?.unregistered && (await isStillRegistered(managers))) return false;
  } catch (error) {
    if (await isStillRegistered(managers)) throw error;
  }

  if (getState().user.currentUser?.data === data) await dispatch(refreshUser({ isRegistered: false }));
  return true;
};
