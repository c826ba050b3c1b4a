import { checkIfNetworkingAllowed } from '#app/data/checkIfNetworkingAllowed.ts';
import { dataPort } from '#app/data/dataPort.ts';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import type { SyncProgress, UserRepository } from '#app/types/database.ts';
import type { EventConfiguration, UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { askForPerson } from './askForPerson.ts';
import { isTooSoon, lastSyncDate, type SyncTimes, stampSync } from './lastSyncs.ts';
import { syncLogger } from './syncEngine.ts';
import { syncLeads } from './syncLeads.ts';
import { syncUserExhibitorScanTemplates } from './syncUserExhibitorScanTemplates.ts';
import { syncUserMeeting } from './syncUserMeeting.ts';
import { syncUserMeetingFeedbacks } from './syncUserMeetingFeedbacks.ts';
import { syncUserContactRecommandations } from './syncUserRecommandations.ts';
import {
  syncFavoriteExhibitors,
  syncUserDiscussions,
  syncUserNotifications,
  syncUserReceivedContactRequests,
  syncUserRecentMessages,
  syncUserSendedContactRequests,
  syncUserSessions,
} from './userCollectionSyncs.ts';
import { shouldForceSync } from './userFreshness.ts';
import type { UserCollectionSync } from './userSyncEngine.ts';

/**
 * Brings the signed-in person's own data into their database. The whole sync first sends what they have done, then
 * asks for everything; the light one asks only for what other people change.
 */

/** Milliseconds between the starts of two syncs that nobody forces. */
const shortestDistance = 200;
/** The same for the light syncs that the app starts by itself. */
const regularDistance = 120_000;

/** By database. */
const lightSyncTimes: SyncTimes = new Map();
const userSyncTimes: SyncTimes = new Map();

/** The signed-in person, as long as the database is theirs. */
function ownerOf(repository: UserRepository | null | undefined, getState: GetState): UserDetail | undefined {
  const { currentUser } = getState().user;
  return repository && currentUser?.data === repository && currentUser.detail.id
    ? currentUser.detail
    : undefined;
}

/** Waits for all of them, also when one fails: what the others bring is stored, and must show. */
async function sideBySide(syncs: (Promise<unknown> | undefined | null)[]): Promise<void> {
  const ends = await Promise.allSettled(syncs);
  const failure = ends.find((end) => end.status === 'rejected');
  if (failure) throw failure.reason;
}

function offersFor(configuration: EventConfiguration, person: UserDetail | undefined) {
  const { networking, exhibitors, companion } = configuration;
  const hasNetworking = checkIfNetworkingAllowed(networking, person);
  return {
    hasNetworking,
    hasMeetings: Boolean(
      hasNetworking || exhibitors?.businessMeetingConfig?.enabled || networking?.attendeeToPartnerNetworking,
    ),
    hasFavorites: Boolean(companion?.useFavorites),
  };
}

function lightSyncsFor(configuration: EventConfiguration, person: UserDetail): UserCollectionSync[] {
  const { hasNetworking, hasMeetings, hasFavorites } = offersFor(configuration, person);
  if (!hasNetworking && !hasMeetings && !hasFavorites) return [];
  if (!hasNetworking && !hasFavorites) return [syncUserMeeting];
  return [syncUserMeeting, syncUserNotifications, syncUserRecentMessages, syncUserReceivedContactRequests];
}

/** Resolves with whether anything changed; a failure is only logged. */
export async function lightSync(
  rm: RequestManagers,
  repository: UserRepository,
  force: boolean,
  dispatch: AppDispatch,
  getState: GetState,
): Promise<boolean> {
  const person = ownerOf(repository, getState);
  if (!person) return false;
  const logger = syncLogger(getState, { VMEvent: repository.eventId });
  if (isTooSoon(lightSyncTimes, repository.db.name, shortestDistance)) {
    logger.info('too frequent sync...');
    return false;
  }
  lightSyncTimes.set(repository.db.name, new Date());
  const configuration = getState().event.detail?.configuration;
  const syncs = configuration ? lightSyncsFor(configuration, person) : [];
  if (configuration && syncs.length === 0) return false;

  let hasChanged = false;
  // The flag of a whole sync that is running stays its own.
  const isAlone = !repository.syncInProgess;
  repository.syncInProgess = true;
  dispatch({ type: 'METADATA_USERSYNC', payload: true });
  try {
    const run = async (sync: UserCollectionSync) => {
      if (await sync(rm, logger, configuration, repository, force)) hasChanged = true;
    };
    await sideBySide(syncs.map(run)).finally(() => {
      if (isAlone) repository.syncInProgess = false;
    });
    const rebuild = shouldForceSync(repository);
    if (hasChanged || rebuild) {
      const hasMore = await userSync(rm, repository, rebuild, dispatch, getState);
      hasChanged ||= hasMore;
    }
  } catch (error) {
    logger.error('error syncing user data', error);
  }
  dispatch({ type: 'METADATA_USERSYNC', payload: false });
  return hasChanged;
}

/** Resolves with whether anything changed, at once with false while another sync of the database runs. */
export async function userSync(
  rm: RequestManagers,
  repository: UserRepository | null | undefined,
  force: boolean,
  dispatch: AppDispatch,
  getState: GetState,
  onProgress?: (progress: SyncProgress) => void,
): Promise<boolean> {
  const person = ownerOf(repository, getState);
  if (!repository || !person || repository.syncInProgess) return false;
  const logger = syncLogger(getState, { VMEvent: repository.eventId });
  if (!force && isTooSoon(userSyncTimes, repository.db.name, shortestDistance)) {
    logger.info('too frequent user sync...');
    return false;
  }
  userSyncTimes.set(repository.db.name, new Date());
  dispatch({ type: 'METADATA_USERSYNC', payload: true });
  logger.debug(`start user sync force:${force}`);
  repository.syncInProgess = true;

  // Another event may be open before the end.
  const { detail: event, data: eventData } = getState().event;
  const configuration = event?.configuration;
  let hasChanged = false;
  let steps = 0;
  const countStep = () => {
    steps += 1;
    onProgress?.({ progressPercent: steps * 10 });
  };
  const run = async (sync: UserCollectionSync) => {
    if (await sync(rm, logger, configuration, repository, force)) hasChanged = true;
  };
  const runCounted = (sync: UserCollectionSync) => run(sync).finally(countStep);

  try {
    // The server must know what the person did before it says what they have.
    await actionQueue.processQueue(dispatch, getState);

    hasChanged = await syncPerson(rm, repository, dispatch, getState).finally(countStep);
    const [detail] = repository.userDetail.data;

    if (!configuration?.companion || configuration.companion.useFavorites) await runCounted(syncUserSessions);

    await sideBySide([
      runCounted(syncFavoriteExhibitors),
      run(syncLeads),
      eventData && syncUserExhibitorScanTemplates(rm, eventData, detail),
    ]);

    const { hasMeetings, hasNetworking } = offersFor(configuration ?? {}, detail);
    const networkingSyncs = [
      syncUserContactRecommandations,
      syncUserReceivedContactRequests,
      syncUserSendedContactRequests,
      syncUserDiscussions,
      syncUserRecentMessages,
      syncUserNotifications,
    ];
    if (hasMeetings) {
      await sideBySide([
        runCounted(syncUserMeeting),
        eventData && syncUserMeetingFeedbacks(rm, logger, eventData, detail, repository),
        ...(hasNetworking ? networkingSyncs : []).map(runCounted),
      ]);
    }

    logger.debug('user sync ok');
    stampSync(repository, 'coresync');
    if (force || !lastSyncDate(repository, 'fullsync')) stampSync(repository, 'fullsync');
    await repository.save();
    return hasChanged;
  } finally {
    repository.syncInProgess = false;
    dispatch({ type: 'METADATA_USERSYNC', payload: false });
    countStep();
    if (hasChanged) dispatch({ type: 'USER_DATACHANGED' });
  }
}

async function syncPerson(
  rm: RequestManagers,
  repository: UserRepository,
  dispatch: AppDispatch,
  getState: GetState,
): Promise<boolean> {
  const answer = await askForPerson(rm, repository.eventId, getState);
  const known = ownerOf(repository, getState);
  // Whoever has signed in meanwhile has a database of their own.
  if (known?.id !== answer.id) throw new Error('the person has changed during the sync');
  const hasChanged = JSON.stringify(answer) !== JSON.stringify(known);
  repository.userDetail.upsert(answer);
  if (hasChanged) {
    dispatch(dataPort.get().setCurrentUser(answer, repository));
    await repository.save();
  }
  return hasChanged;
}

/** Starts the sync that is due, if any; `onChanged` runs when it brought something. */
export async function checkUserData(
  rm: RequestManagers,
  repository: UserRepository | null | undefined,
  onChanged: () => void,
  dispatch: AppDispatch,
  getState: GetState,
): Promise<void> {
  if (!repository || !ownerOf(repository, getState) || repository.syncInProgess) return;
  const logger = syncLogger(getState, { VMEvent: repository.eventId });
  const check = async () => {
    if (actionQueue.hasItems()) {
      return userSync(rm, repository, shouldForceSync(repository), dispatch, getState);
    }
    if (isTooSoon(lightSyncTimes, repository.db.name, regularDistance)) {
      logger.debug('no need to refresh user data');
      return false;
    }
    logger.debug('refresh user data');
    return lightSync(rm, repository, false, dispatch, getState);
  };
  try {
    if (await check()) onChanged();
  } catch (error) {
    logger.error('user sync error', error);
  }
}
