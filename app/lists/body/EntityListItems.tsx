/*
 * Renders the current page of items between its pagers. The page component reads the items from
 * `blocState` and draws them as one grid or, with a group specification, as one grid per group
 * under a heading. The pager's swipes go to `requestChange`, and the new page comes back through
 * `blocState`.
 */
import { useMemo } from 'react';
import { GroupLabelText } from '../groups/GroupLabelText.tsx';
import { groupItems } from '../groups/groupItems.ts';
import type { GroupBySpec } from '../groups/groupTypes.ts';
import type { ListViewProps } from '../listTypes.ts';
import { Pager } from '../pager/Pager.tsx';
import { EntityItemsList, type ItemGridProps } from './EntityItemsList.tsx';
import { ItemsPage } from './ItemsPage.tsx';
import { PagedItems } from './PagedItems.tsx';
import { useItemsStage } from './useItemsStage.ts';

const deferDelay = 100;

/** Groups are built per page, so one that spans two pages has its separator on both. */
function EntityListItemsGroupedPage({ list, items, stage, spec }: ItemGridProps & { spec: GroupBySpec }) {
  const { i18n, event } = list;
  const { entityname } = list.blocState;
  const { groups, groupedItemsKeys, groupLabels } = useMemo(
    () => groupItems(i18n, entityname, event, items, spec),
    [i18n, entityname, event, items, spec],
  );
  // Sums up the sizes of the groups before the current one: groups of 3, 5 and 2 items get the
  // offsets 0, 3 and 8.
  let end = 0;
  return groupedItemsKeys.map((key) => {
    const groupItems = groups.get(key) ?? [];
    const offset = end;
    end += groupItems.length;
    return (
      <div key={key} className="group-container">
        <h3 className="bloc-accent separator">
          <GroupLabelText label={groupLabels.get(key)} />
        </h3>
        <EntityItemsList list={list} items={groupItems} stage={stage} offset={offset} />
      </div>
    );
  });
}

function EntityListItemsPage({ list }: { list: ListViewProps }) {
  // `PagedItems` mounts this component anew for each page and group, which is what starts the
  // stages again.
  const stage = useItemsStage(deferDelay);
  const { hideItems, groupBy, groupByOptions } = list.template.properties ?? {};
  // With tabs, `items` already holds the current group alone, so separators are left out. Further
  // entries of `groupBy` have no effect here.
  const spec = groupByOptions?.showAsTabs ? undefined : groupBy?.[0];
  const grid = { list, items: list.blocState.items ?? [], stage };
  return (
    <ItemsPage list={list} className="velmar-listitems" isEmpty={grid.items.length === 0}>
      {!hideItems &&
        (spec ? <EntityListItemsGroupedPage {...grid} spec={spec} /> : <EntityItemsList {...grid} />)}
    </ItemsPage>
  );
}

/** The pager and the current page of items. */
export function EntityListItems({ list }: { list: ListViewProps }) {
  const pager = (
    <Pager
      {...list.blocState}
      label={list.template.properties?.itemslabel}
      swipedTo={(currentPage) => list.requestChange({ currentPage })}
    />
  );
  return (
    <PagedItems list={list} pager={pager}>
      <EntityListItemsPage list={list} />
    </PagedItems>
  );
}
