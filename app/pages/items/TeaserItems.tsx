/*
 * Turns a bloc's configuration and its items into a list, a timeline or a carousel. The main
 * component resolves the item template, builds the context and the sub-template lookup that the
 * item parts read, and then hands everything to one display component. The list and the timeline
 * differ in their frame and share one container, which adds items as the reader nears the end. The
 * style sheet is created once at the top and placed by the chosen display inside its own frame.
 */
import './TeaserItems.css';
import { useMemo } from 'react';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useGrowingList } from '#app/components/layout/useGrowingList.tsx';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { ItemTemplateConfig, ItemTemplateNode } from '#app/types/templates.ts';
import { BlocTitle } from '../frame/BlocTitle.tsx';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { getItemsProperties } from '../itemsProperties.ts';
import { EntityTemplateContextProvider } from './EntityTemplateContext.tsx';
import { ItemTemplateProvider } from './ItemTemplateProvider.tsx';
import { getItemNode } from './itemNode.ts';
import { TeaserItemsCarousel } from './TeaserItemsCarousel.tsx';
import { getItemKeys, getTeaserItems, renderTeaserItem } from './teaserItem.tsx';
import type { TeaserDisplayProps, TeaserItemsProps } from './teaserTypes.ts';

/**
 * The item count must exceed this number, so a carousel starts at six items. A configured minimum
 * of 0 also falls back to it.
 */
const defaultMinCarouselItems = 5;

function getDisplay({ template: { properties }, items, minCarouselItems }: TeaserItemsProps) {
  switch (properties?.itemsDisplayMode) {
    case 'carousel':
      return (items?.length ?? 0) > (minCarouselItems || defaultMinCarouselItems)
        ? TeaserItemsCarousel
        : TeaserItemsList;
    case 'timeline':
      return TeaserItemsTimeline;
    default:
      return TeaserItemsList;
  }
}

/** The items of a bloc, as a list, a timeline or a carousel. */
export function TeaserItems(props: TeaserItemsProps) {
  const { template, bloctemplate, items, templateProperties, datacontext, theme } = props;
  const { properties } = template;
  const itemtemplate = (props.itemtemplate ?? undefined) as ItemTemplateConfig | undefined;
  const { node, customCSS, templateOptions } = getItemNode(itemtemplate);
  // Keeps the same object while its inputs are unchanged, so items don't get a new context on
  // every render. Field paths that start with `templateProperties.` or `templateOptions.` read
  // from here and count as the organiser's own text. Options are added only if the template has
  // some, so that those already in `datacontext` are not overwritten with undefined.
  const itemContext = useMemo(
    () => ({ ...datacontext, templateProperties: properties, ...(templateOptions && { templateOptions }) }),
    [datacontext, properties, templateOptions],
  );
  const provider = useMemo(
    () => ({
      // Sub-templates are looked up by name on the item template itself, and an unknown name gives
      // undefined.
      getTemplate: (name: string) => itemtemplate?.[name] as ItemTemplateNode | undefined,
      getTemplateProperties: () => templateProperties,
    }),
    [itemtemplate, templateProperties],
  );
  // This return has to stay below the hooks, which must run in the same order on every render,
  // even when the list becomes empty. With `allowEmpty`, rendering goes on and the container shows
  // the empty message.
  if (!items?.length && !props.allowEmpty) return <div className="empty" />;

  const { itemsAlign, itemsLayout } = getItemsProperties(
    props.visualstate,
    props.itemproperties ?? properties,
    itemtemplate,
    props.defaultItemsAlign,
    props.defaultItemsLayout,
  );
  // The choice depends on the item count, so a carousel bloc that goes from 5 to 6 items changes
  // its component type, and React mounts the display afresh.
  const Display = getDisplay(props);
  // The resolved values follow the spread props because the later ones win; otherwise the items
  // would get the original `datacontext` without the template's properties.
  return (
    <EntityTemplateContextProvider fieldTemplate={props.entitySchema}>
      <ItemTemplateProvider provider={provider}>
        <Display
          {...props}
          datacontext={itemContext}
          itemsAlign={itemsAlign}
          itemsLayout={itemsLayout}
          node={node}
          sheet={
            <ContentStyle css={customCSS} blocid={bloctemplate.id} contentid={template.id} theme={theme} />
          }
        />
      </ItemTemplateProvider>
    </EntityTemplateContextProvider>
  );
}

/**
 * The item class lands in one place only: on the wrapper of each item, or, when `contentClassName`
 * is filled, on the content that `renderTeaserItem` creates.
 */
function ItemsContainer(props: TeaserDisplayProps & { contentClassName?: string | undefined }) {
  const { items, itemsLayout, itemsAlign, template, emptyMessage, itemClassName, contentClassName } = props;
  // Each entry pairs an item with an index that travels with it. That index, not the position on
  // screen, goes to `renderTeaserItem`, since sorting and limiting make the two differ; the
  // position only picks the key.
  const { shown, endMarker } = useGrowingList(getTeaserItems(props), template.id);
  const keys = getItemKeys(shown);
  const justifyContent = template.properties?.listItemsAlign as string | undefined;
  return (
    <>
      <div
        className={`velmar-items bloc-content layout-${itemsLayout} align-${itemsAlign}`}
        style={justifyContent ? { justifyContent } : undefined}
      >
        {items?.length ? (
          shown.map(([item, index], position) => (
            <div
              key={keys[position]}
              id={`item-${item.id}`}
              className={classNames('velmar-item', !contentClassName && itemClassName)}
            >
              {renderTeaserItem(props, item, index, contentClassName)}
            </div>
          ))
        ) : (
          <div className="message">{emptyMessage && <DynLabel i18n={emptyMessage} />}</div>
        )}
      </div>
      {endMarker}
    </>
  );
}

function TeaserItemsList(props: TeaserDisplayProps) {
  const { className, sheet } = props;
  // Without the bloc frame there is no title either, but the style sheet is still needed for the
  // items.
  if (props.renderOnlyContent) {
    return (
      <div className={classNames('itemslist', className)}>
        {sheet}
        <ItemsContainer {...props} />
      </div>
    );
  }
  return (
    <DynamicBloc {...props} className={classNames('itemslist', className)}>
      {sheet}
      <BlocTitle {...props} className="bloc-header" />
      <ItemsContainer {...props} />
    </DynamicBloc>
  );
}

function TeaserItemsTimeline(props: TeaserDisplayProps) {
  const { className, sheet, template, itemClassName } = props;
  const ownClass = template.properties?.className as string | undefined;
  return (
    <DynamicBloc {...props} className={classNames('itemstimeline', className, ownClass)}>
      {sheet}
      <BlocTitle {...props} className="bloc-header" />
      <ItemsContainer {...props} contentClassName={itemClassName ?? ''} />
    </DynamicBloc>
  );
}
