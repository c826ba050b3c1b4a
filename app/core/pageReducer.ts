/*
 * Stores page records under their ids and keeps the open page in `currentPage` as well. Opening a
 * page or merging data into it writes the same object to both places, whereas a title goes to
 * `currentPage` alone and bloc data to the record under the id alone.
 */
import { getLogger } from '#app/helpers/logging.ts';
import { createReducer } from '#app/helpers/reducer.ts';
import type { PageRecord } from '#app/types/pages.ts';
import type { PagesState } from '#app/types/state.ts';

/** The pages slice: one immutable record per page id, plus the current page. */

const logger = getLogger('Store');

export function pageRecordOf(state: PagesState, id: string | undefined): PageRecord | undefined {
  return id ? (state[id] as PageRecord | undefined) : undefined;
}

export const pageReducer = createReducer<PagesState>(
  {},
  {
    PAGE_INITCURRENT: (state, page) => {
      logger.debug('page initialised', page.id);
      return { ...state, [page.id]: page, currentPage: page, currentPageId: page.id };
    },
    PAGE_SETCURRENTTITLE: (state, page) => {
      logger.debug('page title', page);
      return { ...state, currentPage: page };
    },
    PAGE_SETCURRENTDATA: (state, page) => {
      logger.debug('page data', page.id);
      // Fields of the payload win over stored ones; for an unknown id the payload becomes the
      // whole record.
      const merged = { ...pageRecordOf(state, page.id), ...page } as PageRecord;
      return { ...state, [page.id]: merged, currentPage: merged };
    },
    // A reopened page has a new lock: data requested for the previous one is dropped.
    PAGE_SETBLOCDATA: (state, { pageid, blocid, pagelock, data }) => {
      const page = pageRecordOf(state, pageid);
      // Returning the same state object means that a late answer changes nothing.
      if (page?.pagelock !== pagelock) {
        return state;
      }
      // Merges one level deep: fields of the bloc that `data` doesn't mention are kept, and the
      // other blocs are untouched.
      const blocState = { ...page.data[blocid], ...data };
      return { ...state, [pageid]: { ...page, data: { ...page.data, [blocid]: blocState } } };
    },
  },
);
