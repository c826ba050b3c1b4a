/*
 * Turns a list of records and a `kind` into the props of `TeaserItems`, which draws them. The kind
 * supplies the defaults for layout, class names and detail page, while the bloc's state supplies
 * the item template. Links are built here from the target page and the data context.
 */
import { useMemo } from 'react';
import { LateContent } from '#app/components/states/LateContent.tsx';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { TeaserItems } from '#app/pages/items/TeaserItems.tsx';
import { useItemInputs } from '#app/pages/items/useItemInputs.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { fillTargetPage } from '../shared/itemPath.ts';
import type { TeaserKind } from './teaserKinds.ts';
import type { TeaserProperties, TeaserProps } from './teaserTypes.ts';

interface EntityTeaserProps extends TeaserProps {
  kind: TeaserKind;
  /**
   * Passed on as it is, even when undefined.
   */
  items: readonly OpenRecord[] | undefined;
  /** Replaces the content's properties. */
  options?: TeaserProperties;
  className?: string;
}

/** Renders records with the bloc's item template, each linked to its page. */
export function EntityTeaser({ kind, items, options, className, ...props }: EntityTeaserProps) {
  const { template, blocState, event, urlservice } = props;
  // The options replace the properties as a whole, without merging: even an empty object hides
  // them all.
  const { targetPage, disableNavigation, ...display } = options ?? template.properties ?? {};
  const { user, datacontext } = useItemInputs(props);
  const { detailPage } = kind;
  // Memoised so that the items receive the same function until something that shapes the links
  // changes.
  const linkto = useMemo(() => {
    if (disableNavigation || !detailPage) return undefined;
    // Without a target page, a detail page `theme` and a record `t1` give `theme/t1`.
    return (item: OpenRecord) =>
      urlservice.pageUrl(fillTargetPage(targetPage || `${detailPage}/{id}`, datacontext, item));
  }, [disableNavigation, detailPage, targetPage, urlservice, datacontext]);
  // Must stay below the hooks, which React needs to run in the same order at every render.
  if (!blocState) return <LateContent />;

  // The kind's `unstyledClassName` applies only when this template brings no CSS of its own.
  const { itemtemplate } = blocState;
  return (
    <TeaserItems
      {...props}
      user={user}
      datacontext={datacontext}
      className={classNames(kind.className, className, !itemtemplate?.customCSS && kind.unstyledClassName)}
      entitySchema={findFieldTemplate(event.data, kind.entityName)}
      defaultItemsAlign={kind.align}
      defaultItemsLayout={kind.layout}
      itemClassName={kind.itemClassName}
      items={items}
      itemtemplate={itemtemplate}
      linkto={linkto}
      templateProperties={display.templateProperties}
      allowEmpty={display.allowEmpty}
      emptyMessage={display.emptyMessage}
      minCarouselItems={display.minCarouselItems}
    />
  );
}
