/*
 * Sorts and filters the records kept in the bloc's own properties and hands them to `TeaserItems`.
 * The data step looks up a shared item template beforehand and leaves it in the bloc state for the
 * render. Edits arrive in terms of the displayed list and are mapped back to the stored one before
 * they are patched.
 */
import { useMemo } from 'react';
import type { BlocContentProps, BlocDataInit } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { SortAndFilterItems, type SortAndFilterProperties } from '../items/SortAndFilterItems.ts';
import { TeaserItems } from '../items/TeaserItems.tsx';
import { getBlocTemplate } from '../pageService.ts';
import { patchProperties } from './patchProperties.ts';

interface ItemsListProperties extends SortAndFilterProperties {
  items?: OpenRecord[];
  template?: ItemTemplateConfig;
  minCarouselItems?: number;
  allowEmpty?: boolean;
  emptyMessage?: LanguageBag;
  templateProperties?: OpenRecord;
}

interface ItemsListState {
  itemtemplate: ItemTemplateConfig;
}

export const blocItemsListData: BlocDataInit<ItemsListProperties, ItemsListState> = (
  _page,
  blocState,
  content,
  state,
) => {
  // When no template is found the state stays unset, and the render falls back to the `template`
  // in the bloc's properties.
  const itemtemplate = getBlocTemplate(state.event.data, content);
  if (itemtemplate) blocState.itemtemplate = itemtemplate;
};

/** Lists the items stored in the bloc's own properties. */
export function BlocItemsList(props: BlocContentProps<ItemsListProperties, ItemsListState>) {
  const { blocState, user, i18n, page, template } = props;
  const properties = template.properties ?? {};
  const { items = [] } = properties;
  const { entity } = page.context;
  const shown = useMemo(
    () => SortAndFilterItems(user, i18n, items, properties, false, entity),
    [user, i18n, items, properties, entity],
  );
  // Positions in `shown` and `items` differ after sorting and filtering, so the changed record is
  // found by position in `shown` and then by identity in `items`. With items a, b, c shown as c,
  // a, an edit giving c, a2 differs at position 1, which is a, and a2, b, c is stored. This needs
  // `SortAndFilterItems` to return the same objects, not copies. Without a difference the position
  // is -1 and the records stay as they are.
  const edit = (edited: OpenRecord[]) => {
    const position = edited.findIndex((item, index) => item !== shown[index]);
    patchProperties(props, {
      items: items.map((item) => (item === shown[position] ? (edited[position] ?? item) : item)),
    });
  };
  return (
    <TeaserItems
      {...props}
      items={shown}
      itemtemplate={blocState?.itemtemplate ?? properties.template}
      itemClassName="custom-item"
      minCarouselItems={properties.minCarouselItems}
      emptyMessage={properties.emptyMessage}
      allowEmpty={properties.allowEmpty}
      templateProperties={properties.templateProperties}
      templateEditable
      onEditData={edit}
    />
  );
}
