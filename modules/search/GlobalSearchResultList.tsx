/*
 * Adapts one group of hits to `TeaserItems`, the list component that other blocs use as well. The
 * collection determines the item template, the link path and the entity schema, while the display
 * options come from the properties of the search bloc.
 */
import { useCallback, useState } from 'react';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { TeaserItems } from '#app/pages/items/TeaserItems.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { ResultGroup } from './resultGroups.ts';
import { type GlobalSearchProperties, getResultTemplate } from './resultTemplates.ts';
import { searchableTypes } from './searchCollections.ts';

interface GlobalSearchResultListProps extends BlocContentProps<GlobalSearchProperties> {
  group: ResultGroup;
}

/** The hits of one collection. Key it by the group: the item template is resolved once. */
export function GlobalSearchResultList({
  group: { collection, items },
  ...props
}: GlobalSearchResultListProps) {
  const { event, urlservice } = props;
  const properties = props.template.properties ?? {};
  // The initialiser runs on the first render only. If another group arrived without a new key, its
  // items would be drawn with the previous collection's template.
  const [itemtemplate] = useState(() => getResultTemplate(event.data, properties, collection));
  // The lookup may find nothing, so `entitySchema` below is then undefined.
  const type = searchableTypes.get(collection.type);
  // With a type path of "p", the item "x1" links to the page "p/x1".
  const linkto = useCallback(
    (item: OpenRecord) => urlservice.pageUrl(`${type?.path}/${item.id}`),
    [urlservice, type],
  );
  // The props named after the spread replace those of the same name. `template` loses its header,
  // actions and social links this way, but keeps its properties.
  return (
    <div className="search-result-bloc">
      <TeaserItems
        {...props}
        // A carousel or a timeline has a frame of its own, which would repeat the bloc's title and actions.
        template={{ ...props.template, header: undefined, actions: undefined, socialLinks: undefined }}
        renderOnlyContent
        className="searchexhibitors-items"
        items={items}
        itemtemplate={itemtemplate}
        itemproperties={collection.id ? properties.customTemplates?.[collection.id] : undefined}
        itemClassName={`${collection.type}-item`}
        entitySchema={type && findFieldTemplate(event.data, type.entityName)}
        linkto={linkto}
        defaultItemsAlign="left"
        templateProperties={properties.templateProperties}
        allowEmpty={properties.allowEmpty}
        emptyMessage={properties.emptyMessage}
        minCarouselItems={properties.minCarouselItems}
      />
    </div>
  );
}
