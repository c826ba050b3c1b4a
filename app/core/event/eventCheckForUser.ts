import { clearLastSync, hasFullData } from '#app/data/sync/eventSyncPolicy.ts';
import { syncedOrStored } from '#app/data/sync/syncedOrStored.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { AppDispatch, AppThunk, GetState } from '#app/types/state.ts';
import { startSplashStep } from '../splash/splashStep.ts';
import { syncCurrentEvent } from './currentEventSync.ts';
import { userSyncService } from './eventSplash.ts';
import { isAdmitted, isProtected } from './protectedEvent.ts';

/** Opens a protected event once the user check has finished. */

/** Keeps the splash up until the content has rendered behind it. */
const renderDelay = 100;

export const setEventReady = (): AppThunk => (dispatch, getState) => {
  if (!getState().event.eventReady) dispatch({ type: 'EVENT_ISREADY' });
};

/** The server withholds a protected event's content from visitors, so admitted users need another sync. */
export async function eventCheckForUser(dispatch: AppDispatch, getState: GetState): Promise<void> {
  const { event, user } = getState();
  if (!isProtected(event.detail)) return;
  clearLastSync();
  const step = startSplashStep(dispatch, userSyncService, {
    progress: 0,
    message: '',
    onRetry: () => eventCheckForUser(dispatch, getState),
  });
  if (isAdmitted(user.currentUser?.detail)) {
    const sync = dispatch(syncCurrentEvent(false, ({ progressPercent }) => step.progress(progressPercent)));
    try {
      await syncedOrStored<unknown>(sync, event.data, event.data != null && hasFullData(event.data));
    } catch (error) {
      getLogger('Data').error('error syncing the event for its user', error);
      step.fail();
      return;
    }
  } else if (!user.checked) {
    // The user check is still running and will call this again.
    return;
  }
  // The user may have switched to another event meanwhile.
  if (getState().event.eventid === event.eventid) dispatch(setEventReady());
  setTimeout(step.done, renderDelay);
}
