import { useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { pickFields } from '#app/helpers/records/pickFields.ts';
import { useAppStore } from '#app/helpers/storeHooks.ts';
import { parseQuery, queryValue } from '#app/helpers/urls/queryString.ts';
import type { RouterValue } from '#app/types/pages.ts';
import { getFiltersFromUrlParams } from '../filters/filterQuery.ts';
import {
  applyFiltersToUrl,
  areSameFilters,
  filteredDayGroup,
  listSearch,
  pageInQuery,
  withoutFilterKeys,
} from '../listQuery.ts';
import type { ListRequest } from '../listTypes.ts';
import type { ListControls } from './listFeature.ts';
import { computeList, listInputs, selectionKey } from './listState.ts';
import type { OpenList } from './openList.tsx';

/** Computes and stores the state for a request. With a router, the URL is updated too. */
function refresh({ definition, props, state }: OpenList, change: Partial<ListRequest>, router?: RouterValue) {
  const { properties } = props.template;
  const request = { ...state, ...change };
  // A server would respond to a page beyond the new results with nothing.
  const isNewSearch = (request.filters.searchtext ?? '') !== (state.filters.searchtext ?? '');
  if (isNewSearch && 'fetchPage' in definition.source) request.currentPage = 0;
  if (change.filters && change.filters.timeslotday !== state.filters.timeslotday)
    request.currentGroup =
      filteredDayGroup(change.filters, properties?.groupBy, request.currentGroup) ?? request.currentGroup;
  const next = computeList(definition, props, properties, request);
  if (!router) {
    props.update(next);
    return;
  }
  const { urlMode, entityname, listPath } = definition;
  // An embedded list stays without the app's header.
  const query = pickFields(
    parseQuery(router.history.location.search),
    (key) => urlMode === 'keepOthers' || key === '_chromeless',
  );
  const otherKeys = withoutFilterKeys(
    query,
    findFieldTemplate(props.event.data, entityname),
    properties?.filters,
  );
  const pathname = urlMode === 'moveToList' ? props.urlservice.pageUrl(listPath) : undefined;
  props.update({ ...next, search: listSearch(next, next.filters, otherKeys) });
  applyFiltersToUrl(next, router, next.filters, { otherKeys, pathname });
}

/** The controls never change, and act on the latest state. */
export function useListControls(list: OpenList): ListControls {
  const router = useRouter();
  const store = useAppStore();
  const latest = useRef({ list, router });
  useLayoutEffect(() => {
    latest.current = { list, router };
  });
  return useMemo(() => {
    /** A page's header and its list share a state, which either may change before the other has rendered again. */
    function currentList(): OpenList {
      const { list } = latest.current;
      const { page, template } = list.props;
      const stored = pageRecordOf(store.getState().pages, page?.id)?.data[template.id];
      return { ...list, state: { ...list.state, ...stored } };
    }
    return {
      requestChange(change) {
        const { router } = latest.current;
        const list = currentList();
        const isChanged = Object.entries(change).some(
          ([key, value]) => list.state[key as keyof ListRequest] !== value,
        );
        const isPageCurrent = router.history.location.pathname === router.route.location.pathname;
        if (isChanged && isPageCurrent) refresh(list, change, router);
      },
      reload: () => refresh(currentList(), {}),
    };
  }, [store]);
}

/** Follows a query that the list did not write: a link to the same page, the back button, another list. */
export function useFollowUrl(list: OpenList): void {
  const router = useRouter();
  const follow = useEffectEvent((search: string) => {
    const { definition, props, state } = list;
    if (search === state.search) return;
    const query = parseQuery(search);
    const currentPage = pageInQuery(query) ?? (definition.isOlder ? 0 : state.currentPage);
    const fieldTemplate = findFieldTemplate(props.event.data, definition.entityname);
    // The older pager's links name the page only.
    const filters = definition.isOlder
      ? state.filters
      : { searchtext: '', ...getFiltersFromUrlParams(query, fieldTemplate) };
    const isChanged = currentPage !== state.currentPage || !areSameFilters(filters, state.filters);
    // Lists replace the history entry. Responding to that in kind, two lists on a page would never settle.
    const mayWrite = router.history.action !== 'REPLACE';
    const lacksGroup = state.grouped && state.currentGroup !== queryValue(query, 'group');
    if (!isChanged && !(mayWrite && lacksGroup)) return;
    const currentGroup = (mayWrite && queryValue(query, 'group')) || state.currentGroup;
    refresh(list, { currentPage, currentGroup, filters }, mayWrite ? router : undefined);
  });
  const { search } = router.route.location;
  useEffect(() => follow(search), [search]);
}

/** Keeps the selection current: a page can be initialised before the user, the language or the data are there. */
export function useReselect({ definition, props, state }: OpenList, { reload }: ListControls): void {
  const key = selectionKey('fetchPage' in definition.source, props);
  useLayoutEffect(() => {
    if (key !== state.selectedFor) reload();
  }, [key, state.selectedFor, reload]);
}

/** Loads the requested page of a list that is on a server. */
export function useFetchPage({ definition, props, state }: OpenList): void {
  const { source, entityname } = definition;
  const store = useEffectEvent(props.update);
  const load = useEffectEvent(() => {
    const inputs = listInputs(entityname, props, props.template.properties, state);
    return inputs && 'fetchPage' in source ? source.fetchPage(inputs) : undefined;
  });
  const { loading, currentPage, pageSize, filters } = state;
  // biome-ignore lint/correctness/useExhaustiveDependencies: other filters are another request
  useEffect(() => {
    if (!loading) return undefined;
    let isWanted = true;
    load()?.then(
      ({ items, totalCount }) => {
        if (!isWanted) return;
        const pageCount = Math.ceil(totalCount / pageSize);
        const isBeyondEnd = currentPage > 0 && currentPage >= pageCount;
        store(isBeyondEnd ? { currentPage: 0 } : { loading: false, items, totalCount, pageCount });
      },
      (error: unknown) => {
        getLogger('UI').error(`cannot load a page of ${entityname}`, error);
        if (isWanted) store({ loading: false, hasFailed: true, items: null });
      },
    );
    return () => {
      isWanted = false;
    };
  }, [loading, currentPage, pageSize, filters, entityname]);
}
