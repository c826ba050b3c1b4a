/*
 * Selects the items of a teaser and renders them one at a time. getTeaserItems pairs each item
 * with its position in the unfiltered list. getItemKeys falls back to that index when an item has
 * no id, and renderTeaserItem needs it to put an edited item back in its place. An `onGetItem`
 * callback replaces the template.
 */
import type { ReactNode } from 'react';
import { uniqueKeys } from '#app/helpers/records/uniqueKeys.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import { PartBoundary } from '../frame/PartBoundary.tsx';
import { ItemTemplate } from './ItemTemplate.tsx';
import type { TeaserDisplayProps } from './teaserTypes.ts';

/** Returns the renderable items, each with its index in the list. */
export function getTeaserItems({ items, node, onGetItem }: TeaserDisplayProps): [OpenRecord, number][] {
  // With neither a template node nor a callback, no item can be drawn, so the list counts as
  // empty.
  if (!node && !onGetItem) return [];
  // Empty entries are dropped without renumbering the rest: [a, null, b] gives [[a, 0], [b, 2]].
  return (items ?? []).flatMap((item, index) => (item ? [[item, index]] : []));
}

export const getItemKeys = (items: readonly [OpenRecord, number][]): string[] =>
  uniqueKeys(items.map(([{ id }, index]) => id ?? index));

/** Renders one item. Props are passed one by one, so that the memoised item skips unrelated re-renders. */
export function renderTeaserItem(
  props: TeaserDisplayProps,
  item: OpenRecord,
  index: number,
  className = 'itemcontent',
): ReactNode {
  const { items, onGetItem, onEditData, editable, templateEditable } = props;
  if (onGetItem) {
    return (
      <PartBoundary name="item" record={item}>
        {onGetItem(props, item)}
      </PartBoundary>
    );
  }
  // Editing needs both flags, whereas `templateEditable` alone is enough to pass `templateData`.
  const isEditable = Boolean(editable && templateEditable);
  return (
    <ItemTemplate
      template={props.node}
      theme={props.theme}
      page={props.page}
      user={props.user.currentUser}
      i18n={props.i18n}
      event={props.event}
      urlservice={props.urlservice}
      data={item}
      datacontext={props.datacontext}
      link={item.$link as TemplateLink | undefined}
      linkto={props.linkto}
      onClick={props.onItemClick}
      className={className}
      templateData={templateEditable ? item : undefined}
      contentEditable={isEditable}
      onEditData={
        isEditable && onEditData
          ? (edited) => onEditData((items as OpenRecord[]).with(index, edited))
          : undefined
      }
    />
  );
}
