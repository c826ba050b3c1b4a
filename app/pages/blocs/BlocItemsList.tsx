import { useMemo } from 'react';
import type { BlocCatalogEntry, BlocContentProps } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { SortAndFilterItems, type SortAndFilterProperties } from '../items/SortAndFilterItems.ts';
import { TeaserItems } from '../items/TeaserItems.tsx';
import { getBlocTemplate } from '../pageService.ts';
import { patchProperties } from './patchProperties.ts';

interface ItemsListProperties extends OpenRecord, SortAndFilterProperties {
  items?: OpenRecord[];
  template?: ItemTemplateConfig;
  minCarouselItems?: number;
  allowEmpty?: boolean;
  emptyMessage?: LanguageBag;
  templateProperties?: OpenRecord;
}

export const blocItemsListData: NonNullable<BlocCatalogEntry['datainit']> = (
  _page,
  blocState,
  content,
  state,
) => {
  const itemtemplate = getBlocTemplate(state.event.data, content);
  if (itemtemplate) blocState.itemtemplate = itemtemplate;
};

/** Items that the organiser writes into the page itself. */
export function BlocItemsList(props: BlocContentProps) {
  const { blocState, user, i18n, page, template } = props;
  const properties = (template.properties ?? {}) as ItemsListProperties;
  const { items = [] } = properties;
  const { entity } = page.context;
  const shown = useMemo(
    () => SortAndFilterItems(user, i18n, items, properties, false, entity),
    [user, i18n, items, properties, entity],
  );
  const edit = (edited: OpenRecord[]) => {
    const position = edited.findIndex((item, index) => item !== shown[index]);
    patchProperties(props, {
      items: items.map((item) => (item === shown[position] ? edited[position] : item)),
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
