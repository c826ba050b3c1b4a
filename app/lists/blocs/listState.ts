/** How the state of a list bloc is first filled, and computed again for each request. */
import { getMoment } from '#app/components/labels/dates.ts';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { parseQuery, queryValue } from '#app/helpers/urls/queryString.ts';
import { getBlocTemplate } from '#app/pages/pageService.ts';
import type { BlocDataInit } from '#app/types/pages.ts';
import type { AppState } from '#app/types/state.ts';
import { computeItems, pageOf } from '../computeItems.ts';
import { getFiltersFromUrlParams } from '../filters/filterQuery.ts';
import { dayGroupInQuery, pageInQuery } from '../listQuery.ts';
import type { EntityListBlocState, EntityListProperties, ListRequest } from '../listTypes.ts';
import type { ListFeature, ListInputs, ListState } from './listFeature.ts';

export interface ListDefinition<Properties extends EntityListProperties, Extra>
  extends ListFeature<Properties, Extra> {
  isOlder: boolean;
}

type Slices = Pick<AppState, 'user' | 'i18n' | 'event'>;

/** Changes when a list's items or labels may be outdated: with the user, the language or the local data. */
export function selectionKey(isOnServer: boolean, { user, i18n, event }: Slices): string {
  const person = user.currentUser?.detail;
  // The locale that dates really have: that of the language may still be loading.
  const languages = [i18n.currentLanguageCode, getMoment(i18n).locale()];
  return JSON.stringify([person?.id, person?.kinds, languages, isOnServer || event.stamp]);
}

/** Undefined outside an event. */
export function listInputs<Properties>(
  entityname: string,
  { user, i18n, event }: Slices,
  properties: Partial<Properties> | undefined,
  { currentPage, currentGroup, pageSize, filters }: ListRequest,
): ListInputs<Properties> | undefined {
  const { data } = event;
  if (!data) return undefined;
  const request = { currentPage, currentGroup, pageSize, filters };
  const fieldTemplate = findFieldTemplate(data, entityname);
  return { ...request, user, i18n, event, data, properties: properties ?? {}, fieldTemplate };
}

/** The part of the state that a request changes. For a list on a server, that is the loading state. */
export function computeList<Properties extends EntityListProperties, Extra>(
  { entityname, source, isOlder }: ListDefinition<Properties, Extra>,
  slices: Slices,
  properties: Partial<Properties> | undefined,
  { currentPage, currentGroup = null, pageSize, filters }: ListRequest,
): ListRequest & Partial<EntityListBlocState> & { selectedFor: string } {
  const state = {
    entityname,
    currentPage,
    currentGroup,
    pageSize,
    filters,
    selectedFor: selectionKey('fetchPage' in source, slices),
  };
  const inputs = listInputs(entityname, slices, properties, state);
  if (!inputs) return { ...state, ...pageOf([], state) };
  if ('fetchPage' in source) return { ...state, loading: true, hasFailed: false, items: null };
  if ('computePage' in source) return { ...state, ...source.computePage(inputs) };
  const items = source.select(inputs);
  if (isOlder) return { ...state, ...pageOf(items, state) };
  computeItems(state, inputs.properties, slices.i18n, slices.event, items);
  // Without items there are no groups, but the next search or sync may bring them back.
  state.currentGroup ??= currentGroup;
  return state;
}

export function createDataInit<Properties extends EntityListProperties, Extra>(
  list: ListDefinition<Properties, Extra>,
): BlocDataInit<Properties, ListState<Extra>> {
  return ({ pageargs }, blocState, content, state) => {
    const earlier: Partial<ListState<unknown>> = { ...blocState };
    const search = pageargs?.location.search ?? '';
    const query = parseQuery(search);
    const configuredSize = Math.floor(Number(content.properties?.pageSize));
    const request: ListRequest = {
      currentPage: pageInQuery(query) ?? 0,
      currentGroup:
        queryValue(query, 'group') ??
        dayGroupInQuery(query, content.properties?.groupBy) ??
        (list.remembersGroup ? earlier.currentGroup : null),
      pageSize: configuredSize > 0 ? configuredSize : list.defaultPageSize,
      filters: getFiltersFromUrlParams(query, findFieldTemplate(state.event.data, list.entityname)),
    };

    // After a sync the page is initialised again with the URL that it was opened with, which is outdated by then.
    const isStillOpen = Boolean(pageargs) && earlier.openedWith === pageargs;
    if (isStillOpen) {
      request.currentPage = earlier.currentPage ?? 0;
      request.currentGroup = earlier.currentGroup;
    }
    // The list's own filters say more than its URL, from which only the entity's fields are read back.
    if (earlier.filters && (isStillOpen || earlier.search === search)) request.filters = earlier.filters;

    Object.assign(blocState, {
      pageCount: 0,
      totalCount: 0,
      grouped: undefined,
      itemtemplate: getBlocTemplate(state.event.data, content),
      search: isStillOpen ? earlier.search : search,
      openedWith: pageargs,
      ...computeList(list, state, content.properties, request),
    });
  };
}
