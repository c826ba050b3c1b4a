import type { UserCollectionSync } from '#app/data/sync/userSyncEngine.ts';
import { syncUserModule } from '#app/data/sync/userSyncPolicy.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { SyncProgress, UserRepository } from '#app/types/database.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, AppThunk, GetState } from '#app/types/state.ts';

/** The syncs of the signed-in user's data. For a visitor they do nothing; a failure is only logged. */

const logger = getLogger('Data');

type Work = (
  managers: RequestManagers,
  repository: UserRepository,
  dispatch: AppDispatch,
  getState: GetState,
) => Promise<unknown>;

const forCurrentUser =
  (work: Work): AppThunk<Promise<void> | undefined> =>
  (dispatch, getState) => {
    const { event, user } = getState();
    if (!user.currentUser || !event.requestManagers) return undefined;
    return work(event.requestManagers, user.currentUser.data, dispatch, getState).then(
      () => {},
      (error) => logger.error('error syncing user data', error),
    );
  };

/** Makes views re-read the user's database. */
export const dataChanged = (): AppThunk => (dispatch) => {
  dispatch({ type: 'USER_DATACHANGED' });
};

/** Syncs the data that changes most often, and the rest if needed. */
export const lightSyncCurrentUser = (force = false) =>
  forCurrentUser(async (managers, repository, dispatch, getState) => {
    const { lightSync } = await syncUserModule();
    if (await lightSync(managers, repository, force, dispatch, getState)) dispatch(dataChanged());
  });

export const syncCurrentUser = (force = false, onProgress?: (progress: SyncProgress) => void) =>
  forCurrentUser(async (managers, repository, dispatch, getState) => {
    const { userSync } = await syncUserModule();
    await userSync(managers, repository, force, dispatch, getState, onProgress);
  });

/** Runs the sync that is due, if any. */
export const checkUserData = () =>
  forCurrentUser(async (managers, repository, dispatch, getState) => {
    const { checkUserData: check } = await syncUserModule();
    await check(managers, repository, () => dispatch(dataChanged()), dispatch, getState);
  });

/** Syncs one of the user's collections, and saves it if it changed. */
export const syncCollection = (sync: UserCollectionSync, force: boolean) =>
  forCurrentUser(async (managers, repository, dispatch, getState) => {
    const configuration = getState().event.detail?.configuration;
    if (await sync(managers, logger, configuration, repository, force)) {
      dispatch(dataChanged());
      await repository.save();
    }
  });

export const syncCurrentUserLeads = (force = false) =>
  syncCollection(async (...args) => (await syncUserModule()).syncLeads(...args), force);

export const syncCurrentUserMeetings = (force = false) =>
  syncCollection(async (...args) => (await syncUserModule()).syncUserMeeting(...args), force);

/** Syncs the user's own record, which tells whether they are registered for the event. */
export const syncCurrentUserDetail = () =>
  forCurrentUser(async (...args) => (await syncUserModule()).syncUserDetail(...args));
