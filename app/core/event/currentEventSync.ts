/*
 * Runs the sync for a given event or for the one in the store, after a save or when a page finds
 * stale data. The variants build on each other and end in coreSync, which gets dispatch and
 * getState to work on the store itself. The first two pass failures on to their caller, while the
 * save and page variants log them and resolve.
 */
import { clearLastSync, shouldForceSync, shouldSync, syncModule } from '#app/data/sync/eventSyncPolicy.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { EventRepository, SyncProgress, SyncResult } from '#app/types/database.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppThunk } from '#app/types/state.ts';

/** Brings the current event's data up to date. */

const logger = getLogger('Data');

export const syncEventData =
  (
    managers: RequestManagers,
    eventId: string,
    repository: EventRepository,
    force = false,
    onProgress?: ((progress: SyncProgress) => void) | null,
  ): AppThunk<Promise<SyncResult>> =>
  async (dispatch, getState) => {
    const { coreSync } = await syncModule();
    return coreSync(managers, eventId, repository, force, dispatch, getState, onProgress);
  };

export const syncCurrentEvent =
  (force?: boolean, onProgress?: ((progress: SyncProgress) => void) | null): AppThunk<Promise<SyncResult>> =>
  async (dispatch, getState) => {
    const { requestManagers, eventid, data } = getState().event;
    // As the function is async, this reaches the caller as a rejected promise.
    if (!requestManagers || !eventid || !data) throw new Error('no current event to sync');
    return dispatch(syncEventData(requestManagers, eventid, data, force, onProgress));
  };

/** Called after a save, to show it everywhere. A running sync may have read the record before. */
export const syncSavedRecord = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  // The save itself has already succeeded, so a failed sync must not look like a failed save.
  try {
    const { runningSyncEnded } = await syncModule();
    await runningSyncEnded(getState().event.eventid ?? '');
    // Comes after the wait, so that what the ended sync left behind is cleared too.
    clearLastSync();
    await dispatch(syncCurrentEvent());
  } catch (error) {
    logger.warn('no sync after a save', error);
  }
};

/** Called on every page: syncs when the data is stale. */
export const checkEventData = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const { detail, data } = getState().event;
  try {
    // Without a repository there is nothing to compare, and no sync starts.
    if (data && shouldSync(detail, data)) await dispatch(syncCurrentEvent(shouldForceSync(data)));
  } catch (error) {
    logger.error('error syncing event', error);
  }
};
