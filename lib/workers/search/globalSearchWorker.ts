import { createSearchIndex, type SearchIndex } from './searchIndex.ts';
import type { SearchWorkerRequest, SearchWorkerResponse } from './searchTypes.ts';

/** A failure must not escape: the page takes an uncaught error for a worker that cannot run. */
function logFailure(task: () => void): void {
  try {
    task();
  } catch (error) {
    console.error('ERROR indexing event content', error);
  }
}

/**
 * Returns the worker's message handler. Each message is handled to its end before the next, so "readystate" means
 * that every collection posted before has been indexed.
 */
export function globalSearchWorker(
  respond: (response: SearchWorkerResponse) => void,
): (request: SearchWorkerRequest) => void {
  let index: SearchIndex | undefined;
  return (request) => {
    switch (request.type) {
      case 'init':
        respond({ type: 'started' });
        console.debug('SEARCH start indexing data !');
        console.time('SEARCH indexing data');
        logFailure(() => {
          index = createSearchIndex(request.data);
        });
        return console.timeEnd('SEARCH indexing data');
      case 'index-collection':
        if (!index) return console.warn('Search worker not properly initialized');
        return logFailure(() => index?.add(request.data));
      case 'checkreadystate':
        return respond({ type: 'readystate' });
      case 'search':
        return respond({ type: 'searchresult', data: index ? index.search(request.data) : null });
    }
  };
}
