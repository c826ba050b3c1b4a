import { actions as userActions } from '#app/core/user/userService.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { until } from '#app/helpers/utils.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';

/**
 * Applies changes that the server has accepted to the signed-in user, then fetches in the background what else
 * they brought about: kinds, sessions, the badge. A record with another person's id is not applied. Never rejects.
 */
export const refreshUser =
  (accepted: OpenRecord): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const user = getState().user.currentUser;
    if (!user) return;
    if (sameId(String(accepted.id ?? user.detail.id), user.detail.id)) {
      await dispatch(userActions.updateCurrentUser({ ...user.detail, ...accepted })).catch((error) =>
        getLogger('Data').error('cannot store the user', error),
      );
    }
    // A sync does nothing while another one runs, and the running one may bring back the old record.
    until(
      () => !user.data.syncInProgess,
      () =>
        dispatch(userActions.syncCurrentUser(true))?.then(() => dispatch(userActions.reloadCurrentUser())),
      100,
    );
  };
