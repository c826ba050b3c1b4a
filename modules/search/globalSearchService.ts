import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { SimpleEventEmitter } from '#app/helpers/eventEmitter.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { guid } from '#app/helpers/utils.ts';
import { shellPlatform } from '#app/platform/shell.ts';
import type { EventState } from '#app/types/state.ts';
import SearchWorker from '#lib/workers/globalsearch.ts?worker';
import type {
  SearchIdentity,
  SearchRequest,
  SearchResult,
  SearchWorkerRequest,
  SearchWorkerResponse,
} from '#lib/workers/search/searchTypes.ts';
import { countSearchableCollections, getConfiguration, prepareDataCollections } from './searchCollections.ts';
import { searchDegraded } from './searchDegraded.ts';

/** The page's side of the search: one worker for one event and language, indexed when it starts. */

const logger = getLogger('UI');

const searchTimeout = 30_000;
/** A worker whose script hangs on a poor network raises no error. Its first message stops this timer. */
const startTimeout = 10_000;

interface RunningSearch extends SearchIdentity {
  /** Absent once the worker has failed: the page searches in its place. */
  worker?: Worker | undefined;
  isReady: boolean;
  collectionCount: number;
  startTimer?: ReturnType<typeof setTimeout>;
}

interface PendingSearch {
  owner: RunningSearch | undefined;
  resolve(result: SearchResult): void;
  searchInPage(): void;
}

export const noServiceWorker = shellPlatform() === 'ios';

let running: RunningSearch | undefined;
const pending = new Map<string, PendingSearch>();
const readyState = new SimpleEventEmitter<{ isReady: boolean }>();

export const onReadyState = readyState.asObservable();
export const getReadyState = (): boolean => running?.isReady ?? false;

const isRunningFor = (language: string | null, { eventid }: EventState) =>
  running !== undefined && running.language === language && running.eventid === eventid;

const post = (message: SearchWorkerRequest) => running?.worker?.postMessage(message);

function becomeReady(search: RunningSearch): void {
  if (search !== running) return;
  clearTimeout(search.startTimer);
  search.isReady = true;
  readyState.emit({ isReady: true });
}

function receive(search: RunningSearch, message: SearchWorkerResponse | undefined): void {
  logger.debug('message from worker', message);
  clearTimeout(search.startTimer);
  if (message?.type === 'readystate') becomeReady(search);
  if (message?.type === 'searchresult' && message.data) pending.get(message.data.id)?.resolve(message.data);
}

/** The worker's script may be unreachable: offline, after a release, or as a local file in a phone shell. */
function fallBackToPage(search: RunningSearch, error: unknown): void {
  logger.warn('search worker failed, searching in the page', error);
  search.worker?.terminate();
  search.worker = undefined;
  becomeReady(search);
  for (const { owner, searchInPage } of pending.values()) if (owner === search) searchInPage();
}

export function init(language: string | null, event: EventState): void {
  terminate();
  const identity = { eventid: event.eventid, language };
  const collections = prepareDataCollections(event, getConfiguration(event));
  const search: RunningSearch = { ...identity, isReady: false, collectionCount: collections.length };
  search.startTimer = setTimeout(() => fallBackToPage(search, 'it did not start in time'), startTimeout);
  running = search;
  try {
    search.worker = new SearchWorker();
    search.worker.onmessage = ({ data }) => receive(search, data);
    search.worker.onerror = (error) => {
      // Keeps the error from being reported as one of the page.
      error.preventDefault();
      fallBackToPage(search, error);
    };
    post({ type: 'init', data: identity });
    for (const data of collections) post({ type: 'index-collection', data });
    post({ type: 'checkreadystate' });
  } catch (error) {
    fallBackToPage(search, error);
  }
}

/** A running worker keeps its snapshot of the records, unless it lacks a whole collection. */
export function initIfNecessary(language: string | null, event: EventState): void {
  if (noServiceWorker) return;
  const lacksCollection = (running?.collectionCount ?? 0) < countSearchableCollections(event);
  if (lacksCollection || !isRunningFor(language, event)) init(language, event);
}

/** Searches that are still pending end by their timeout. */
export function terminate(): void {
  if (!running) return;
  logger.debug('terminate search worker');
  const { worker, isReady, startTimer } = running;
  clearTimeout(startTimer);
  worker?.terminate();
  running = undefined;
  if (isReady) readyState.emit({ isReady: false });
}

export function terminateIf(language: string | null, event: EventState): void {
  if (isRunningFor(language, event)) terminate();
}

/**
 * A search that starts while the worker is indexing waits for the full index. `hidden` has, by type, the ids of the
 * records that the person may not see.
 */
export function startSearch(
  searchterm: string,
  event: EventState,
  language: string | null,
  hidden: SearchRequest['hidden'] = {},
): Promise<SearchResult | undefined> {
  if (!noServiceWorker && !running) return Promise.reject(new Error('no search worker is running'));
  const request = { id: guid(), searchterm, hidden };
  const { promise, resolve, reject } = withResolvers<SearchResult | undefined>();
  const searchInPage = () => searchDegraded(request, event, language).then(resolve, reject);
  const timer = setTimeout(() => reject(new Error('search timedout')), searchTimeout);
  pending.set(request.id, { owner: running, resolve, searchInPage });

  if (running?.worker) post({ type: 'search', data: request });
  else searchInPage();

  return promise.finally(() => {
    clearTimeout(timer);
    pending.delete(request.id);
  });
}
