/*
 * Draws the items of an older list's current page inside its pager. When the list groups by a
 * property, the page's items pass through `olderGroups`, and each group gets a heading and a grid
 * of its own; otherwise one grid holds the whole page. `FadingGrid` settles the order of its items
 * before `ItemBlocks` lays them out. The grids of a page share one stage, and each group's grid is
 * told how many items come before it.
 */
import { useMemo } from 'react';
import { SimpleFadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import type { OpenRecord } from '#app/types/records.ts';
import { ItemBlocks, type ItemGridProps, useItemRenderer } from '../body/EntityItemsList.tsx';
import { ItemsPage } from '../body/ItemsPage.tsx';
import { PagedItems } from '../body/PagedItems.tsx';
import { useItemsStage } from '../body/useItemsStage.ts';
import { GroupLabelText } from '../groups/GroupLabelText.tsx';
import type { ListViewProps } from '../listTypes.ts';
import { shuffle } from '../shuffle.ts';
import { olderGroups } from './olderGroups.ts';
import { Pager } from './Pager.tsx';

const deferDelay = 200;
/**
 * One shared array, so that a list whose items are null passes the same reference on each render
 * and the memoised groups and order are not computed again.
 */
const noItems: readonly OpenRecord[] = [];

function FadingGrid(props: ItemGridProps) {
  const { list, items, stage } = props;
  const renderItem = useItemRenderer(list, stage);
  const allowShuffle = list.template.properties?.allowShuffle;
  const { pagelock } = list.page;
  // The order is memoised so that a re-render does not reshuffle what the user is looking at. A
  // new `items` array, flag or `pagelock` gives a new order. Groups are shuffled one by one, so an
  // item stays under its own heading.
  const ordered = useMemo(
    () => (allowShuffle ? shuffle(items, pagelock) : items),
    [items, allowShuffle, pagelock],
  );
  // `items` has to come after the spread, or the unshuffled array from the props would win. Keys
  // are built from the item's id and not from its position, so an element follows its item when
  // the order changes.
  return (
    <ItemBlocks
      {...props}
      items={ordered}
      renderGrid={(shown, grid) => (
        <TransitionGroup {...grid}>
          {shown.map((item) => (
            <SimpleFadeTransition key={`item-${item.id}`} exit={false}>
              {renderItem(item)}
            </SimpleFadeTransition>
          ))}
        </TransitionGroup>
      )}
    />
  );
}

function AllEntitiesItemsPage({ list }: { list: ListViewProps }) {
  const stage = useItemsStage(deferDelay);
  const { hideItems, noPager, groupBy } = list.template.properties ?? {};
  const items = list.blocState.items ?? noItems;
  const spec = groupBy?.[0];
  const { i18n } = list;
  const fieldTemplate = list.entitySchema ?? list.page.context.fieldtemplate;
  // Undefined both when no property is configured and when `olderGroups` finds fewer than two
  // groups; either way the page falls back to the single grid below.
  const groups = useMemo(
    () => (spec?.name ? olderGroups(items, spec, fieldTemplate, i18n) : undefined),
    [items, spec, fieldTemplate, i18n],
  );
  // Counts the items of the groups already drawn, starting again at 0 on each render. Groups of 3,
  // 2 and 4 items get the offsets 0, 3 and 5, so the groups must be mapped in the order in which
  // they are shown.
  let end = 0;
  return (
    <ItemsPage
      list={list}
      className="items"
      isEmpty={items.length === 0 || Boolean(hideItems)}
      isSilent={noPager}
    >
      {groups?.map((group) => {
        const offset = end;
        end += group.items.length;
        return (
          <div key={group.key} className="group-container">
            <div className="bloc-accent separator">
              <h4 aria-level={3}>
                <GroupLabelText label={group.label} />
              </h4>
            </div>
            <FadingGrid list={list} items={group.items} stage={stage} offset={offset} />
          </div>
        );
      }) ?? <FadingGrid list={list} items={items} stage={stage} />}
    </ItemsPage>
  );
}

export function AllEntitiesItems({ list }: { list: ListViewProps }) {
  const label = list.template.properties?.itemslabel;
  return (
    <div className="bloc-content">
      <PagedItems
        list={list}
        pager={<Pager {...list.blocState} label={label} pagerUrl={list.pagerUrl ?? ''} />}
      >
        <AllEntitiesItemsPage list={list} />
      </PagedItems>
    </div>
  );
}
