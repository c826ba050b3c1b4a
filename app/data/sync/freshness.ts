import { getLogger } from '#app/helpers/logging.ts';
import type { EventRepository, UserRepository, WebsiteRepository } from '#app/types/database.ts';
import type { EventDetail } from '#app/types/records.ts';
import { hasOtherFormat, minutesSinceSync, type SyncedRepository } from './lastSyncs.ts';

/**
 * When the data on the device counts as stale, and what an event or a website then opens with. The policy of each kind
 * of data (`eventSyncPolicy`, `rootWebsiteSyncPolicy`, `userSyncPolicy`) exports its rules from here.
 */

const logger = getLogger('Data');

/**
 * The oldest that data may be, in minutes. `core` is the age of the last sync of changes, which downloads little. Only a
 * rebuild (`full`) learns of what was removed on the server, and repairs what a sync has missed.
 */
const maxAge = {
  /** A rebuild downloads the whole programme: once a day is enough. */
  event: { core: 15, full: 1440 },
  /** The list of events and its pages are small. */
  website: { core: 5, full: 120 },
  /** Small too. `core` is for what other people change: their requests, messages and meetings. */
  user: { core: 2, full: 120 },
};

/** Someone who was away for longer would first see a programme that has changed a lot, so the rebuild goes first. */
const maxAgeDuringRebuild = 48 * 60;

/** How long the automatic syncs of the user's data pause, in milliseconds. */
export const userSyncPause = maxAge.user.core * 60_000;

/** @public Other builds call it. */
export function setCacheTime(minutes: number): void {
  maxAge.event.core = minutes;
}

/** @public Other builds call it. */
export function setCacheFullSyncTime(minutes: number): void {
  maxAge.event.full = minutes;
}

function isCoreSyncDue(repository: SyncedRepository, maxMinutes: number): boolean {
  const minutes = minutesSinceSync(repository, 'coresync');
  if (minutes === undefined) {
    logger.debug('DATA should sync event ? local data does not have core sync');
    return true;
  }
  const isOld = minutes > maxMinutes || hasOtherFormat(repository, 'coresync');
  logger.debug(`DATA should sync event ? ${isOld ? `local data is old ${minutes}` : 'nop...'}`);
  return isOld;
}

/** Also due when the last rebuild stored another format. */
function isRebuildDue(repository: SyncedRepository, maxMinutes: number, dueWhenMissing: boolean): boolean {
  const minutes = minutesSinceSync(repository, 'fullsync');
  if (minutes === undefined) {
    logger.debug('no last full sync');
    return dueWhenMissing;
  }
  logger.debug(`DATA last full sync was ${minutes}min ago`);
  return minutes > maxMinutes || hasOtherFormat(repository, 'fullsync');
}

export function isEventStale(
  eventDetail: EventDetail | null | undefined,
  repository: EventRepository,
): boolean {
  if (eventDetail) return isCoreSyncDue(repository, maxAge.event.core);
  logger.debug('DATA should sync event ? local data does not have event detail');
  return true;
}

export const isEventRebuildDue = (repository: EventRepository): boolean =>
  isRebuildDue(repository, maxAge.event.full, true);

export const isWebsiteStale = (repository: WebsiteRepository): boolean =>
  !repository.websiteDetail.findOne({ id: repository.websiteId }) ||
  isCoreSyncDue(repository, maxAge.website.core);

export const isWebsiteRebuildDue = (repository: WebsiteRepository): boolean =>
  isRebuildDue(repository, maxAge.website.full, false);

export const isUserRebuildDue = (repository: UserRepository): boolean =>
  isRebuildDue(repository, maxAge.user.full, false);

/** Whether the data is recent enough to be shown while it is rebuilt. */
export function allowBgFullSync(repository: SyncedRepository): boolean {
  const minutes = minutesSinceSync(repository, 'coresync');
  if (minutes === undefined) {
    logger.debug('no last core sync');
    return false;
  }
  logger.debug(`allow bgsync ? DATA last core sync was ${minutes / 60} hours ago`);
  return minutes < maxAgeDuringRebuild;
}

/** The state of the local data when an event or a root website opens. */
export interface LocalFreshness {
  /** All the data that the pages need is stored. */
  complete: boolean;
  /** The data must be rebuilt from scratch. */
  fullSyncDue: boolean;
  /** The data is recent enough to be shown while it is rebuilt. */
  backgroundAllowed: boolean;
  /** The data is stale. */
  syncDue: boolean;
}

export type OpeningDecision = 'open' | 'openThenSync' | 'syncThenOpen';

export function openingDecision(data: LocalFreshness): OpeningDecision {
  const canOpen = data.complete && (!data.fullSyncDue || data.backgroundAllowed);
  if (!canOpen) return 'syncThenOpen';
  return data.syncDue ? 'openThenSync' : 'open';
}
