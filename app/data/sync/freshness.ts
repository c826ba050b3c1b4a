import { getLogger } from '#app/helpers/logging.ts';
import { hasOtherFormat, minutesSinceSync, type SyncedRepository } from './lastSyncs.ts';

/** Freshness rules shared by event, website and user data; only the maximum ages differ. */

const logger = getLogger('Data');

/** Whether the last completed sync is missing or older than `maxMinutes`. */
export function isCoreSyncDue(repository: SyncedRepository, maxMinutes: number): boolean {
  const minutes = minutesSinceSync(repository, 'coresync');
  if (minutes === undefined) {
    logger.debug('DATA should sync event ? local data does not have core sync');
    return true;
  }
  const isOld = minutes > maxMinutes || hasOtherFormat(repository, 'coresync');
  logger.debug(`DATA should sync event ? ${isOld ? `local data is old ${minutes}` : 'nop...'}`);
  return isOld;
}

/**
 * Whether the last rebuild is older than `maxMinutes`, or stored another format. Returns `dueWhenMissing` if there was
 * none.
 */
export function isFullSyncDue(
  repository: SyncedRepository,
  maxMinutes: number,
  dueWhenMissing: boolean,
): boolean {
  const minutes = minutesSinceSync(repository, 'fullsync');
  if (minutes === undefined) {
    logger.debug('no last full sync');
    return dueWhenMissing;
  }
  logger.debug(`DATA last full sync was ${minutes}min ago`);
  return minutes > maxMinutes || hasOtherFormat(repository, 'fullsync');
}

/** Someone who was away for longer would first see a programme that has changed a lot, so the rebuild goes first. */
const backgroundHours = 48;

/** Whether the data is recent enough to be shown while it is rebuilt. */
export function allowBgFullSync(repository: SyncedRepository): boolean {
  const minutes = minutesSinceSync(repository, 'coresync');
  if (minutes === undefined) {
    logger.debug('no last core sync');
    return false;
  }
  const hours = minutes / 60;
  logger.debug(`allow bgsync ? DATA last core sync was ${hours} hours ago`);
  return hours < backgroundHours;
}
