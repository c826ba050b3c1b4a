import { checkIfNetworkingAllowed } from '#app/data/checkIfNetworkingAllowed.ts';
import './queueRuns.ts';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import type { SyncProgress, UserRepository } from '#app/types/database.ts';
import type { EventConfiguration, UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { isUserRebuildDue, userSyncPause } from './freshness.ts';
import { isThrottled, lastSyncDate, type SyncTimes, stampSync } from './lastSyncs.ts';
import { restoreUnsent } from './restoreUnsent.ts';
import { syncLogger } from './syncEngine.ts';
import { syncLeads } from './syncLeads.ts';
import { ownerOf, syncUserDetail } from './syncUserDetail.ts';
import { syncUserExhibitorScanTemplates } from './syncUserExhibitorScanTemplates.ts';
import { syncUserMeeting } from './syncUserMeeting.ts';
import { syncUserMeetingFeedbacks } from './syncUserMeetingFeedbacks.ts';
import { syncUserRecentMessages } from './syncUserRecentMessages.ts';
import { syncUserContactRecommandations } from './syncUserRecommandations.ts';
import {
  syncFavoriteExhibitors,
  syncUserDiscussions,
  syncUserNotifications,
  syncUserReceivedContactRequests,
  syncUserSendedContactRequests,
  syncUserSessions,
} from './userCollectionSyncs.ts';
import type { UserCollectionSync } from './userSyncEngine.ts';

export { syncLeads, syncUserDetail, syncUserMeeting, syncUserSessions };

/**
 * Syncs the signed-in user's data into their database. `userSync` sends the pending actions and then fetches
 * everything; `lightSync` fetches what changes most often, and goes on into a `userSync` if one is needed.
 */

/** Throttle between the starts of two unforced syncs, in milliseconds. */
const minSyncInterval = 200;

/** Keyed by database name. */
const lightSyncTimes: SyncTimes = new Map();
const userSyncTimes: SyncTimes = new Map();

/**
 * Waits for every sync before rethrowing the first failure, so that the data of the others is still shown.
 */
async function settleAll(syncs: (Promise<unknown> | undefined | null | false)[]): Promise<void> {
  const results = await Promise.allSettled(syncs);
  const failure = results.find((result) => result.status === 'rejected');
  if (failure) throw failure.reason;
}

function enabledFeatures(configuration: EventConfiguration, user: UserDetail | undefined) {
  const { networking, exhibitors, companion } = configuration;
  const hasNetworking = checkIfNetworkingAllowed(networking, user);
  return {
    hasNetworking,
    hasMeetings: Boolean(
      hasNetworking ||
        exhibitors?.businessMeetingConfig?.enabled ||
        exhibitors?.attendeeToPartnerNetworking?.enabled,
    ),
    hasFavorites: Boolean(companion?.useFavorites),
  };
}

function lightSyncsFor(configuration: EventConfiguration, user: UserDetail): UserCollectionSync[] {
  const { hasNetworking, hasMeetings, hasFavorites } = enabledFeatures(configuration, user);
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
  const user = ownerOf(repository, getState);
  if (!user) return false;
  const logger = syncLogger(getState, { VMEvent: repository.eventId });
  if (isThrottled(lightSyncTimes, repository.db.name, minSyncInterval)) {
    logger.info('too frequent sync...');
    return false;
  }
  lightSyncTimes.set(repository.db.name, new Date());
  const configuration = getState().event.detail?.configuration;
  const syncs = configuration ? lightSyncsFor(configuration, user) : [];
  if (configuration && syncs.length === 0) return false;

  let hasChanged = false;
  // If a `userSync` is running, it owns `syncInProgess` and clears it.
  const ownsSyncFlag = !repository.syncInProgess;
  repository.syncInProgess = true;
  dispatch({ type: 'METADATA_USERSYNC', payload: true });
  try {
    const run = async (sync: UserCollectionSync) => {
      if (!(await sync(rm, logger, configuration, repository, force))) return;
      hasChanged = true;
      repository.isOutdated = true;
    };
    await settleAll(syncs.map(run)).finally(() => {
      if (ownsSyncFlag) repository.syncInProgess = false;
    });
    const rebuild = isUserRebuildDue(repository);
    if (rebuild || repository.isOutdated) {
      const hasMore = await userSync(rm, repository, rebuild, dispatch, getState);
      hasChanged ||= hasMore;
    }
  } catch (error) {
    logger.error('error syncing user data', error);
  }
  dispatch({ type: 'METADATA_USERSYNC', payload: false });
  return hasChanged;
}

/**
 * Resolves with whether anything changed. Resolves with false immediately if the database is already syncing.
 */
export async function userSync(
  rm: RequestManagers,
  repository: UserRepository | null | undefined,
  force: boolean,
  dispatch: AppDispatch,
  getState: GetState,
  onProgress?: (progress: SyncProgress) => void,
): Promise<boolean> {
  const user = ownerOf(repository, getState);
  if (!repository || !user) return false;
  repository.isOutdated = true;
  if (repository.syncInProgess) return false;
  const logger = syncLogger(getState, { VMEvent: repository.eventId });
  if (!force && isThrottled(userSyncTimes, repository.db.name, minSyncInterval)) {
    logger.info('too frequent user sync...');
    return false;
  }
  userSyncTimes.set(repository.db.name, new Date());
  dispatch({ type: 'METADATA_USERSYNC', payload: true });
  logger.debug(`start user sync force:${force}`);
  repository.syncInProgess = true;

  // Read now, because another event may be opened during the sync.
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
    // The sync of each start is forced. What waits must show before it is sent, which may take long or fail.
    if (force) {
      await actionQueue.loadQueue(user.id);
      await restoreUnsent(dispatch, getState);
    }
    // Pending actions go first, so that the responses reflect them. One that never gets a response must not keep the user
    // from what is new: if it is the network that is gone, the next request fails too.
    await actionQueue.processQueue(dispatch, getState).catch(() => {});
    // Not at the end: what changes from now on may be missing from the responses.
    repository.isOutdated = false;

    // The person's record tells what else to ask for: their exhibitors, and whether they take part in networking. The
    // syncs after it do not depend on each other.
    hasChanged = await syncUserDetail(rm, repository, dispatch, getState).finally(countStep);
    const [detail] = repository.userDetail.data;

    if (!configuration?.companion || configuration.companion.useFavorites) await runCounted(syncUserSessions);

    await settleAll([
      runCounted(syncFavoriteExhibitors),
      run(syncLeads),
      eventData && syncUserExhibitorScanTemplates(rm, eventData, detail),
    ]);

    const { hasMeetings, hasNetworking, hasFavorites } = enabledFeatures(configuration ?? {}, detail);
    const networkingSyncs = [
      syncUserContactRecommandations,
      syncUserReceivedContactRequests,
      syncUserSendedContactRequests,
      syncUserDiscussions,
      syncUserRecentMessages,
    ];
    await settleAll([
      hasMeetings && runCounted(syncUserMeeting),
      hasMeetings && eventData && syncUserMeetingFeedbacks(rm, logger, eventData, detail, repository),
      (hasNetworking || hasFavorites) && runCounted(syncUserNotifications),
      ...(hasNetworking ? networkingSyncs : []).map(runCounted),
    ]);

    logger.debug('user sync ok');
    stampSync(repository, 'coresync');
    if (force || !lastSyncDate(repository, 'fullsync')) stampSync(repository, 'fullsync');
    await repository.save();
    return hasChanged;
  } catch (error) {
    repository.isOutdated = true;
    throw error;
  } finally {
    repository.syncInProgess = false;
    dispatch({ type: 'METADATA_USERSYNC', payload: false });
    countStep();
    if (hasChanged) dispatch({ type: 'USER_DATACHANGED' });
  }
}

/** Starts the sync that is due, if any, and calls `onChanged` if it changed anything. */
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
      return userSync(rm, repository, isUserRebuildDue(repository), dispatch, getState);
    }
    if (isThrottled(lightSyncTimes, repository.db.name, userSyncPause)) {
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
