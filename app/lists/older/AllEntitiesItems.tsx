import { useMemo } from 'react';
import { SimpleFadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { shuffle } from '#app/pages/items/SortAndFilterItems.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { gridClassName, type ItemGridProps, useItemRenderer } from '../body/EntityItemsList.tsx';
import { ItemsPage } from '../body/ItemsPage.tsx';
import { PagedItems } from '../body/PagedItems.tsx';
import { useItemsStage } from '../body/useItemsStage.ts';
import { GroupLabelText } from '../groups/GroupLabelText.tsx';
import type { ListViewProps } from '../listTypes.ts';
import { olderGroups } from './olderGroups.ts';
import { Pager } from './Pager.tsx';

const deferDelay = 200;
const noItems: readonly OpenRecord[] = [];

function FadingGrid({ list, items, stage }: ItemGridProps) {
  const renderItem = useItemRenderer(list, stage);
  const allowShuffle = list.template.properties?.allowShuffle;
  // Shuffled once per selection: items must not move under the user's finger when something else re-renders.
  const shown = useMemo(() => (allowShuffle ? shuffle(items) : items), [items, allowShuffle]);
  return (
    <TransitionGroup className={gridClassName(list)}>
      {shown.map((item) => (
        <SimpleFadeTransition key={`item-${item.id}`} exit={false}>
          {renderItem(item)}
        </SimpleFadeTransition>
      ))}
    </TransitionGroup>
  );
}

function AllEntitiesItemsPage({ list }: { list: ListViewProps }) {
  const stage = useItemsStage(deferDelay);
  const { hideItems, noPager, groupBy } = list.template.properties ?? {};
  const items = list.blocState.items ?? noItems;
  const spec = groupBy?.[0];
  const { i18n } = list;
  const fieldTemplate = list.entitySchema ?? list.page.context.fieldtemplate;
  const groups = useMemo(
    () => (spec?.name ? olderGroups(items, spec, fieldTemplate, i18n) : undefined),
    [items, spec, fieldTemplate, i18n],
  );
  return (
    <ItemsPage
      list={list}
      className="items"
      isEmpty={items.length === 0 || Boolean(hideItems)}
      isSilent={noPager}
    >
      {groups?.map((group) => (
        <div key={group.key} className="group-container">
          <div className="bloc-accent separator">
            <h4 aria-level={3}>
              <GroupLabelText label={group.label} />
            </h4>
          </div>
          <FadingGrid list={list} items={group.items} stage={stage} />
        </div>
      )) ?? <FadingGrid list={list} items={items} stage={stage} />}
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
