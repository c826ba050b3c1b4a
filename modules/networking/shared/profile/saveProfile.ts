import { actions as userActions } from '#app/core/user/userService.ts';
import { personApi } from '#app/data/endpoints/personApi.ts';
import { requireUser } from '#app/data/queue/queueAction.ts';
import type { OpenRecord, UserDetail } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';

/** The user can change these through the queue while the profile is being saved. */
const userSettings = ['allowNetworking', 'preferences', 'notificationPreferences'] as const;

/**
 * Posts the user's current record with these fields changed, then stores the server's version. It needs the network.
 * Pass changed fields only: a whole record from a form may hold a consent that the user has since withdrawn.
 */
export const saveProfile =
  (changes: OpenRecord): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const managers = getState().event.requestManagers;
    if (!managers) throw new Error('no event to save the profile in');
    const { detail, data } = requireUser(getState);
    const before = { ...detail };
    const response = (await personApi.saveDetails(
      managers,
      JSON.stringify({ ...before, ...changes }),
    )) as Partial<UserDetail> | null;

    const user = getState().user.currentUser;
    if (user?.data !== data) return;
    const changedMeanwhile = userSettings.filter((setting) => user.detail[setting] !== before[setting]);
    await dispatch(
      userActions.updateCurrentUser({
        ...user.detail,
        ...changes,
        ...(response?.id ? response : {}),
        ...Object.fromEntries(changedMeanwhile.map((setting) => [setting, user.detail[setting]])),
      }),
    );
  };
