import type { OpenRecord } from '#app/types/records.ts';
import type { EventState } from '#app/types/state.ts';
import type { I18nState } from '#app/types/texts.ts';
import { groupItems } from './groups/groupItems.ts';
import type { EntityListBlocState, EntityListProperties, ListRequest } from './listTypes.ts';

type Paging = Pick<ListRequest, 'currentPage' | 'pageSize'>;

/** Cuts one page out of a list. A page that does not exist falls back to the first. */
export function pageOf(items: readonly OpenRecord[], { currentPage: asked, pageSize }: Paging) {
  const pageCount = Math.ceil(items.length / pageSize);
  const currentPage = Number.isInteger(asked) && asked >= 0 && asked < pageCount ? asked : 0;
  const start = currentPage * pageSize;
  return { pageCount, totalCount: items.length, currentPage, items: items.slice(start, start + pageSize) };
}

/** Writes into `state` the page to show of the filtered and sorted `items`, and with tabs their groups. */
export function computeItems(
  state: Paging & Partial<EntityListBlocState>,
  { groupBy, groupByOptions }: EntityListProperties,
  i18n: I18nState,
  event: Pick<EventState, 'data'>,
  items: readonly OpenRecord[],
): void {
  const spec = groupByOptions?.showAsTabs ? groupBy?.[0] : undefined;
  if (!spec) {
    Object.assign(state, pageOf(items, state));
    return;
  }
  const grouped = groupItems(i18n, state.entityname, event, items, spec);
  const { groups, groupedItemsKeys } = grouped;
  const currentGroup =
    state.currentGroup && groups.has(state.currentGroup) ? state.currentGroup : (groupedItemsKeys[0] ?? null);
  const shown =
    currentGroup && groupedItemsKeys.includes(currentGroup) ? groups.get(currentGroup) : undefined;
  Object.assign(state, { grouped, currentGroup }, pageOf(shown ?? [], state));
}
