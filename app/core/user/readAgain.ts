import { requireRequestManagers, requireUser } from '#app/data/queue/queueAction.ts';
import { stampSync } from '#app/data/sync/lastSyncs.ts';
import { syncUserModule } from '#app/data/sync/userSyncPolicy.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { AppThunk } from '#app/types/state.ts';
import { dataChanged } from './currentUserSync.ts';

/**
 * Reads one of the user's collections again after a request has failed, so that all screens show what holds. If the
 * platform cannot be asked either, this rejects, and the next sync rebuilds the user's data.
 */
export const readAgain =
  (sync: 'syncUserSessions' | 'syncUserMeeting'): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { data } = requireUser(getState);
    const configuration = getState().event.detail?.configuration;
    try {
      const syncs = await syncUserModule();
      await syncs[sync](requireRequestManagers(getState), getLogger('Data'), configuration, data, true);
    } catch (error) {
      stampSync(data, 'fullsync', new Date(0));
      throw error;
    }
    dispatch(dataChanged());
    data.save().catch(() => {});
  };
