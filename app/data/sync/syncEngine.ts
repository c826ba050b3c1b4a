import dayjs from 'dayjs';
import { type ContextLogger, getLogger } from '#app/helpers/logging.ts';
import type { Collection, EventRepository, SyncProgress } from '#app/types/database.ts';
import type { FilterExpression } from '#app/types/filters.ts';
import type { EventConfiguration, OpenRecord, RecordStub } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, GetState, LogContext } from '#app/types/state.ts';
import { lastSyncDate, type SyncedRepository, stampSync } from './lastSyncs.ts';

/**
 * Incremental syncs: a collection asks for what changed since its date in `lastsyncs`, merges the answer by its
 * unique field and moves the date to the newest change received.
 *
 * The date moves only when a run has succeeded, and only it counts. The newest stored record would be a trap: a
 * run that failed half-way, or a choice made on the device, stores new dates while older changes are missing.
 */

export type OnSyncProgress = (progress: SyncProgress) => void;

export interface SyncOptions<T> {
  /** May change a received record before it is stored. */
  onItem?(record: T): void;
  onProgress?: OnSyncProgress;
}

/** Log lines name what is open or, before that, what is synced. */
export function syncLogger(getState: GetState, synced: LogContext): ContextLogger {
  return getLogger('Data').context(getState().appMetaData.logcontext ?? synced);
}

/** Local date and time without zone: what most endpoints take as a "since" date. */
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

interface Merged {
  /** The newest change among the records, or the date known before when that is later. */
  newest: Date | undefined;
  /** Dates are asked for by the second, so what is stored already may come again. */
  hasChanges: boolean;
}

function merge<T>(
  collection: Collection<T>,
  records: T[],
  onItem: SyncOptions<T>['onItem'],
  newest: Date | undefined,
): Merged {
  // Texts of one server compare as dates do, without the cost of reading each.
  let latest = '';
  let hasChanges = false;
  for (const record of records) {
    const { validFrom, lastUpdate, lastUpdateDate, statusDate } = record as OpenRecord;
    const changed = validFrom ?? lastUpdate ?? lastUpdateDate ?? statusDate;
    if (typeof changed === 'string' && changed > latest) latest = changed;
    onItem?.(record);
    if (collection.merge(record)) hasChanges = true;
  }
  const received = new Date(latest);
  return { newest: received > (newest ?? 0) ? received : newest, hasChanges };
}

/**
 * What changed after the run began may have been missed, on a page already read, whatever newer change came: the
 * next run asks again from the start of this one.
 */
function stampReceived(repository: SyncedRepository, key: string, startedAt: Date, newest?: Date): void {
  stampSync(repository, key, newest && newest < startedAt ? newest : startedAt);
}

/** One call for everything that changed. Resolves with whether the collection did. */
export async function syncEntityCollection<T>(
  logger: ContextLogger,
  repository: SyncedRepository,
  force: boolean,
  key: string,
  collection: Collection<T>,
  fetch: (since?: Date) => Promise<T[] | null | undefined>,
  { onItem, onProgress }: SyncOptions<T> = {},
): Promise<boolean> {
  const startedAt = new Date();
  const since = force ? undefined : lastSyncDate(repository, key);
  try {
    const records = await fetch(since);
    if (!Array.isArray(records)) return false;
    logger.debug(`DATA received ${records.length} ${key} (from ${since?.toISOString()})`);
    const isEmptied = force && collection.count() > 0;
    if (isEmptied) collection.clear();
    if (records.length === 0) return isEmptied;
    const { newest, hasChanges } = merge(collection, records, onItem, since);
    stampReceived(repository, key, startedAt, newest);
    return isEmptied || hasChanges;
  } catch (error) {
    logger.error(`error syncing data for ${key}`, error);
    throw error;
  } finally {
    onProgress?.({ collectionname: key, progressPercent: 100 });
  }
}

/** The same on one of the repository's collections, under the name of its field. */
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

/** A collection that the server hands out in pages. */
export interface PagedSource<T> {
  pageSize: number;
  count(since?: Date): Promise<number>;
  fetchPage(index: number, since?: Date): Promise<T[] | null | undefined>;
  fetchRemoved?(since: Date): Promise<RecordStub[] | null | undefined>;
}

/** Removes what the server has removed, then merges page after page. Resolves with whether anything changed. */
export async function syncRecursiveEntity<T extends RecordStub>(
  logger: ContextLogger,
  repository: SyncedRepository,
  force: boolean,
  collectionName: string,
  collection: Collection<T>,
  { pageSize, count, fetchPage, fetchRemoved }: PagedSource<T>,
  { onItem, onProgress }: SyncOptions<T> = {},
): Promise<boolean> {
  const report = (progressPercent: number) =>
    onProgress?.({ collectionname: collectionName, message: '', progressPercent });
  const startedAt = new Date();
  const since = force ? undefined : lastSyncDate(repository, collectionName);
  report(0);
  try {
    const storedBefore = collection.count();
    if (since && fetchRemoved) {
      const removed = new Set((await fetchRemoved(since))?.map(({ id }) => id));
      collection.removeWhere(({ id }) => removed.has(id));
    }
    const pages = Math.ceil((await count(since)) / pageSize);
    if (!since) {
      // From nothing: what an unfinished run left may be gone on the server, and should a page fail now, the next
      // run has to ask for everything again.
      repository.lastsyncs.removeWhere(({ key }) => key === collectionName);
      collection.clear();
    }
    let hasChanges = collection.count() < storedBefore;
    if (pages === 0) return hasChanges;
    const getPage = (index: number) =>
      fetchPage(index, since).catch((error) => {
        logger.error(`error getting batch ${collectionName} ${index}/${pages}`, error);
        throw error;
      });

    let newest = since;
    let received = 0;
    let nextPage: ReturnType<typeof getPage> | undefined = getPage(0);
    for (let index = 0; nextPage; index++) {
      const records: T[] = (await nextPage) ?? [];
      report((index / pages) * 100);
      logger.debug(`received ${records.length} ${collectionName} (from ${since?.toISOString()})`);
      // The next page is on its way while this one is stored. The count may be outdated: full pages go on.
      nextPage = records.length === pageSize ? getPage(index + 1) : undefined;
      const merged = merge(collection, records, onItem, newest);
      newest = merged.newest;
      hasChanges ||= merged.hasChanges;
      received += records.length;
    }
    if (received > 0) stampReceived(repository, collectionName, startedAt, newest);
    return hasChanges;
  } finally {
    report(100);
  }
}

/** One call whose answer the caller stores; the key is stamped with the time of the call. */
export async function processCall<Answer>(
  logger: ContextLogger,
  repository: SyncedRepository,
  force: boolean,
  key: string,
  fetch: (since?: Date) => Promise<Answer | null | undefined>,
  apply: (answer: Answer, since?: Date) => unknown,
): Promise<void> {
  const startedAt = new Date();
  const since = lastSyncDate(repository, key);
  const answer = await fetch(force ? undefined : since);
  logger.debug(`received ${key} ${Array.isArray(answer) ? answer.length : Number(answer != null)}`);
  if (answer == null) return;
  await apply(answer, since);
  stampSync(repository, key, startedAt);
}

export { processCall as processEntities };

/** The sync of one collection of an event; resolves with whether it brought anything. */
export type EventCollectionSync = (
  requestManagers: RequestManagers,
  logger: ContextLogger,
  configuration: EventConfiguration | undefined,
  repository: EventRepository,
  force: boolean,
  onProgress?: OnSyncProgress,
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
