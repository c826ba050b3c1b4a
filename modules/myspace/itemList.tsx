/*
 * Resolves an item template and gathers what is needed to draw a list with it: the item node, its
 * options, the CSS classes and a style element. The hook renders nothing itself, so the caller has
 * to place `sheet` next to the list for the template's CSS to apply.
 */
import { useMemo } from 'react';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { getItemsProperties } from '#app/pages/itemsProperties.ts';
import { getBlocTemplateFor } from '#app/pages/pageService.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import type { MySpaceModuleProps } from './mySpaceTypes.ts';

type ListInputs = Pick<MySpaceModuleProps, 'event' | 'visualstate' | 'bloctemplate' | 'template' | 'theme'>;

/** What a module needs to render a list from an item template. The layout of `settings` overrides the template's. */
export function useItemList(
  { event, visualstate, bloctemplate, template, theme }: ListInputs,
  templateOrName: string | ItemTemplateConfig | null | undefined,
  settings: OpenRecord | undefined,
) {
  // Looked up again only when the event state or the template reference changes; a template object
  // created on each render would defeat the memo.
  const itemtemplate = useMemo(() => getBlocTemplateFor(event.data, templateOrName), [event, templateOrName]);
  const { node, customCSS, templateOptions, listClass } = getItemNode(itemtemplate);
  const { itemsLayout, itemsAlign } = getItemsProperties(visualstate, settings, itemtemplate);
  return {
    node,
    templateOptions,
    listClasses: classNames(`velmar-items layout-${itemsLayout} align-${itemsAlign}`, listClass),
    sheet: <ContentStyle css={customCSS} blocid={bloctemplate.id} contentid={template.id} theme={theme} />,
  };
}
