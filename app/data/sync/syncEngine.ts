import dayjs from 'dayjs';
import { earlier, type SinceFormat, stopwatch } from '#app/data/changeDates.ts';
import { type ContextLogger, getLogger } from '#app/helpers/logging.ts';
import { idKey } from '#app/helpers/records/ids.ts';
import type { Collection, EventRepository, SyncProgress } from '#app/types/database.ts';
import type { FilterExpression } from '#app/types/filters.ts';
import type { EventConfiguration, RecordStub } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, GetState, LogContext } from '#app/types/state.ts';
import { lastSyncDate, type SyncedRepository, stampReceived, syncedUntil } from './lastSyncs.ts';
import { ownTurn, type SyncTurn } from './syncTurns.ts';

/**
 * Incremental sync: a collection requests the changes since its date in `lastsyncs`, merges the response by
 * unique field, and advances the date to the newest change received. The device's clock plays no part in it.
 *
 * The date advances only after a successful run. It cannot be derived from the newest stored record: a run
 * that failed half-way, or a local edit, stores recent dates while older changes are still missing.
 */

export type OnSyncProgress = (progress: SyncProgress) => void;

export interface SyncOptions<T> {
  /** Can mutate a received record before it is stored. */
  onItem?(record: T): void;
  onProgress?: OnSyncProgress;
  /** How `fetch` sends its date; 'local' by default. */
  since?: SinceFormat;
  /** For records without dates: reads a date of the server that had been received when these records were stored. */
  undatedSince?: () => string | undefined;
  /** A sync of everything asks before its turn. One of changes waits for it, since nobody waits for them. */
  turn?: SyncTurn | undefined;
}

/** Logs with the context of the open event or website, falling back to that of the one being synced. */
export function syncLogger(getState: GetState, fallbackContext: LogContext): ContextLogger {
  return getLogger('Data').context(getState().appMetaData.logcontext ?? fallbackContext);
}

/** Local date and time without a time zone, the "since" format of most endpoints. */
export const dateWithoutTimezone = 'YYYY-MM-DDTHH:mm:ss';

export function withoutTimezone(date: Date): string;
export function withoutTimezone(date: Date | undefined): string | undefined;
export function withoutTimezone(date: Date | undefined): string | undefined {
  return date && dayjs(date).format(dateWithoutTimezone);
}

export function changedAfter(since: Date): FilterExpression {
  return { name: 'validFrom', val: withoutTimezone(since), op: 'gt' };
}

type CollectionsOf<R> = {
  [Field in keyof R & string as R[Field] extends Collection<infer _>
    ? Field
    : never]: R[Field] extends Collection<infer T> ? T : never;
};

/** Returns whether anything changed: the server also sends records that are stored already. */
function merge<T>(collection: Collection<T>, records: T[], onItem: SyncOptions<T>['onItem']): boolean {
  let hasChanges = false;
  for (const record of records) {
    onItem?.(record);
    if (collection.merge(record)) hasChanges = true;
  }
  return hasChanges;
}

/** Fetches all changes in one request. Resolves with whether the collection changed. */
export async function syncEntityCollection<T>(
  logger: ContextLogger,
  repository: SyncedRepository,
  force: boolean,
  key: string,
  collection: Collection<T>,
  fetch: (since?: Date) => Promise<T[] | null | undefined>,
  { onItem, onProgress, since: format = 'local', undatedSince, turn = ownTurn }: SyncOptions<T> = {},
): Promise<boolean> {
  const since = syncedUntil(repository, key, force);
  if (since) await turn.ready;
  const elapsed = stopwatch();
  try {
    const records = await fetch(since);
    const milliseconds = elapsed();
    await turn.ready;
    if (!Array.isArray(records)) return false;
    logger.debug(`DATA received ${records.length} ${key} (from ${since?.toISOString()})`);
    const isEmptied = force && collection.count() > 0;
    if (isEmptied) collection.clear();
    if (records.length === 0) return isEmptied;
    const hasChanges = merge(collection, records, onItem);
    stampReceived(repository, key, {
      records,
      format,
      hasChanges,
      milliseconds,
      since,
      // That date may have arrived after this request was sent.
      undatedSince: earlier(undatedSince?.() ?? '', elapsed()),
    });
    return isEmptied || hasChanges;
  } catch (error) {
    logger.error(`error syncing data for ${key}`, error);
    throw error;
  } finally {
    onProgress?.({ collectionname: key, progressPercent: 100 });
  }
}

/** Like `syncEntityCollection`, with the repository's field name as the sync key. */
export function syncEntity<R extends SyncedRepository, Field extends keyof CollectionsOf<R> & string>(
  logger: ContextLogger,
  repository: R,
  force: boolean,
  fetch: (since?: Date) => Promise<CollectionsOf<R>[Field][] | null | undefined>,
  collectionName: Field,
  options?: SyncOptions<CollectionsOf<R>[Field]>,
): Promise<boolean> {
  const collection = repository[collectionName as keyof R] as Collection<CollectionsOf<R>[Field]>;
  return syncEntityCollection(logger, repository, force, collectionName, collection, fetch, options);
}

/** A collection that the server returns in pages. */
export interface PagedSource<T> {
  pageSize: number;
  count(since?: Date): Promise<number>;
  fetchPage(index: number, since?: Date): Promise<T[] | null | undefined>;
  fetchRemoved?(since: Date): Promise<RecordStub[] | null | undefined>;
}

/** Applies the server's deletions, then merges each page. Resolves with whether anything changed. */
export async function syncRecursiveEntity<T extends RecordStub>(
  logger: ContextLogger,
  repository: SyncedRepository,
  force: boolean,
  collectionName: string,
  collection: Collection<T>,
  { pageSize, count, fetchPage, fetchRemoved }: PagedSource<T>,
  { onItem, onProgress, turn = ownTurn }: SyncOptions<T> = {},
): Promise<boolean> {
  const report = (progressPercent: number) =>
    onProgress?.({ collectionname: collectionName, message: '', progressPercent });
  const since = syncedUntil(repository, collectionName, force);
  if (since) await turn.ready;
  const elapsed = stopwatch();
  report(0);
  let pages = 1;
  const getPage = (index: number) =>
    turn
      .send(() => fetchPage(index, since))
      .catch((error) => {
        logger.error(`error getting batch ${collectionName} ${index}/${pages}`, error);
        throw error;
      });
  try {
    const storedBefore = collection.count();
    let nextPage: ReturnType<typeof getPage> | undefined;
    if (since) {
      if (fetchRemoved) {
        const removed = new Set((await turn.send(() => fetchRemoved(since)))?.map(({ id }) => idKey(id)));
        collection.removeWhere(({ id }) => removed.has(idKey(id)));
      }
      pages = Math.ceil((await turn.send(() => count(since))) / pageSize);
      if (pages > 0) nextPage = getPage(0);
    } else {
      const firstPage = await getPage(0);
      // Only for the progress, and only of collections with more pages: a count takes a whole round trip.
      const hasMore = firstPage?.length === pageSize;
      const [total] = await Promise.all([hasMore ? turn.send(() => count()) : 0, turn.ready]);
      pages = Math.max(1, Math.ceil(total / pageSize));
      // Records left by an unfinished run may have been deleted on the server.
      collection.clear();
      nextPage = Promise.resolve(firstPage);
    }
    let hasChanges = collection.count() < storedBefore;
    const received: T[] = [];
    for (let index = 0; nextPage; index++) {
      const records: T[] = (await nextPage) ?? [];
      report((index / pages) * 100);
      logger.debug(`received ${records.length} ${collectionName} (from ${since?.toISOString()})`);
      // Prefetches the next page while this one is merged. The count may be stale, so paging continues as
      // long as pages are full.
      nextPage = records.length === pageSize ? getPage(index + 1) : undefined;
      if (merge(collection, records, onItem)) hasChanges = true;
      received.push(...records);
    }
    if (received.length > 0) {
      // A record changed during the run may be on a page that was already fetched.
      const run = { records: received, format: 'local', hasChanges, milliseconds: elapsed(), since } as const;
      stampReceived(repository, collectionName, run);
    }
    return hasChanges;
  } finally {
    report(100);
  }
}

/**
 * Makes one request, for the changes since an instant, and passes the response to `apply`, which may return false if
 * everything in it was stored already. Unlike the syncs above, it notes that the collection was synced even if there
 * was nothing to receive.
 */
export async function processCall<Result>(
  logger: ContextLogger,
  repository: SyncedRepository,
  force: boolean,
  key: string,
  fetch: (since?: Date) => Promise<Result | null | undefined>,
  apply: (response: Result, lastSync?: Date) => unknown,
): Promise<void> {
  const elapsed = stopwatch();
  const since = syncedUntil(repository, key, force);
  const response = await fetch(since);
  const milliseconds = elapsed();
  logger.debug(`received ${key} ${Array.isArray(response) ? response.length : Number(response != null)}`);
  if (response == null) return;
  const hasChanges = (await apply(response, lastSyncDate(repository, key))) !== false;
  const records = Array.isArray(response) ? response : [];
  stampReceived(repository, key, { records, format: 'instant', hasChanges, milliseconds, since });
}

export { processCall as processEntities };

/** Syncs one collection of an event. Resolves with whether anything changed. */
export type EventCollectionSync = (
  requestManagers: RequestManagers,
  logger: ContextLogger,
  configuration: EventConfiguration | undefined,
  repository: EventRepository,
  force: boolean,
  onProgress?: OnSyncProgress,
  turn?: SyncTurn,
) => Promise<boolean | undefined>;

/** Runs the sync of one collection on the current event, unless a sync of the event is running. */
export async function syncSingleEntity(
  requestManagers: RequestManagers,
  force: boolean,
  dispatch: AppDispatch,
  getState: GetState,
  onDone: (() => void) | null | undefined,
  syncFunction: EventCollectionSync,
): Promise<false | undefined> {
  const { event } = getState();
  const repository = event.data;
  const logger = syncLogger(getState, {
    VMEvent: event.eventid ?? undefined,
    VMCustomer: event.customerid ?? undefined,
  });
  if (repository?.syncInProgess) {
    logger.debug('DATA sync is already in progress');
    return false;
  }
  const detail = repository?.eventDetail.data[0];
  if (!repository || !detail) throw new Error('event detail not found');

  repository.syncInProgess = true;
  dispatch({ type: 'METADATA_EVENTSYNC', payload: true });
  try {
    const hasChanges = await syncFunction(requestManagers, logger, detail.configuration, repository, force);
    if (hasChanges) {
      await repository.save();
      onDone?.();
    }
    return undefined;
  } finally {
    repository.syncInProgess = false;
    dispatch({ type: 'METADATA_EVENTSYNC', payload: false });
  }
}
