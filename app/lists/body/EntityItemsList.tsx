import { type ReactNode, useMemo } from 'react';
import { type BlockFrame, LongList } from '#app/components/layout/LongList.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { PartBoundary } from '#app/pages/frame/PartBoundary.tsx';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { useItemInputs } from '#app/pages/items/useItemInputs.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { ListViewProps } from '../listTypes.ts';
import type { ItemsStage } from './useItemsStage.ts';

export interface ItemGridProps {
  list: ListViewProps;
  items: readonly OpenRecord[];
  stage: ItemsStage;
  /** How many items of the page are in earlier groups. */
  offset?: number;
}

type GridAttributes = BlockFrame & { className: string };

/** The height of an empty item box in lists.css. */
const boxHeight = 120;

/** Renders a page's items, or those of one of its groups, through `renderGrid`: once per block if there are many. */
export function ItemBlocks({
  list,
  items,
  stage,
  offset,
  renderGrid,
}: ItemGridProps & { renderGrid(items: readonly OpenRecord[], grid: GridAttributes): ReactNode }) {
  const { blocState, template, itemsLayout, itemsAlign } = list;
  const { currentGroup, currentPage, filters } = blocState;
  const columns = Number(/\d/.exec(itemsLayout ?? '')?.[0] ?? 1);
  return (
    <LongList
      items={items}
      listId={JSON.stringify([template.id, currentGroup, currentPage, filters])}
      offset={offset}
      // Small blocks fill the screen sooner after a jump, but 12 items end with a full row in up to four columns only.
      blockSize={/^col[1-4]$/.test(itemsLayout ?? '') ? 12 : 60}
      itemHeight={boxHeight / columns}
      isPaused={stage !== 'shown'}
    >
      {(shown, frame) =>
        renderGrid(shown, {
          ...frame,
          className: `velmar-items layout-${itemsLayout} align-${itemsAlign}`,
        })
      }
    </LongList>
  );
}

/** Returns a function that renders one item in its box. */
export function useItemRenderer(list: ListViewProps, stage: ItemsStage): (item: OpenRecord) => ReactNode {
  const { itemClassName, onGetItem, onEntityClicked } = list;
  const { user, datacontext: blocContext } = useItemInputs(list);
  const { node, templateOptions } = getItemNode(list.blocState.itemtemplate);
  const templateProperties = list.template.properties;
  const datacontext = useMemo(
    () => ({ ...blocContext, templateProperties, templateOptions }),
    [blocContext, templateProperties, templateOptions],
  );
  if (onGetItem) {
    return (item) => (
      // biome-ignore lint/a11y: the view inside is responsible for the keyboard, and its clicks bubble here
      <div
        key={`item-${item.id}`}
        className={classNames(itemClassName, 'velmar-item')}
        onClick={onEntityClicked && (() => onEntityClicked(item))}
      >
        <PartBoundary name="item" record={item}>
          {onGetItem(item, node)}
        </PartBoundary>
      </div>
    );
  }
  return (item) => (
    <div
      key={`item-${item.id}`}
      id={`item-${item.id}`}
      className={classNames(itemClassName, 'velmar-item', stage === 'shown' ? 'show' : 'hidden')}
    >
      {stage !== 'deferred' && (
        <ItemTemplate
          className="itemcontent"
          template={node}
          data={item}
          datacontext={datacontext}
          page={list.page}
          theme={list.theme}
          user={user.currentUser}
          i18n={list.i18n}
          event={list.event}
          urlservice={list.urlservice}
          linkto={list.linkto}
          onClick={onEntityClicked}
        />
      )}
    </div>
  );
}

export function EntityItemsList(props: ItemGridProps) {
  const renderItem = useItemRenderer(props.list, props.stage);
  return <ItemBlocks {...props} renderGrid={(items, grid) => <div {...grid}>{items.map(renderItem)}</div>} />;
}
