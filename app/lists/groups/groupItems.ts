/*
 * Gathers items under their keys, then settles which keys are shown and in what order, and labels
 * those.
 */
import type { OpenRecord } from '#app/types/records.ts';
import type { EventState } from '#app/types/state.ts';
import type { I18nState } from '#app/types/texts.ts';
import { _getGroupPropertyValue, _processOrderBy, gatherByKey } from './groupKeys.ts';
import { _getLabelSeparator } from './groupLabels.ts';
import type { EntityListGrouping, GroupBySpec } from './groupTypes.ts';

/** Groups a whole list into tabs, or one page under separators. */
export function groupItems(
  i18n: I18nState,
  entityName: string | undefined,
  event: Pick<EventState, 'data'>,
  items: readonly OpenRecord[],
  spec: GroupBySpec,
): EntityListGrouping {
  const groups = gatherByKey(items, (item) => _getGroupPropertyValue(entityName, item, spec));
  // May hold fewer keys than groups, since ordering can drop some. Go through groupedItemsKeys to
  // show groups; totalCount and groups still include the items of dropped keys, which get no
  // label.
  const keys = _processOrderBy([...groups.keys()], spec);
  return {
    totalCount: items.length,
    groups,
    groupedItemsKeys: keys,
    groupLabels: new Map(keys.map((key) => [key, _getLabelSeparator(i18n, entityName, event, key, spec)])),
  };
}
