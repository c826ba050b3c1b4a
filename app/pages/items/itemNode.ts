import type { ItemTemplateConfig, ItemTemplateNode } from '#app/types/templates.ts';

type GivenTemplate = ItemTemplateConfig | ItemTemplateNode | string | null | undefined;

interface ItemNode extends Pick<ItemTemplateConfig, 'customCSS' | 'templateOptions'> {
  node?: ItemTemplateNode | undefined;
}

/** What each item is drawn by: templates give a configuration, or the node itself. */
export function getItemNode(itemtemplate: GivenTemplate): ItemNode {
  // The name of a template that doesn't exist draws nothing.
  if (!itemtemplate || typeof itemtemplate === 'string') return {};
  const { template, customCSS, templateOptions } = itemtemplate as ItemTemplateConfig;
  return template
    ? { node: template, customCSS, templateOptions }
    : { node: itemtemplate as ItemTemplateNode };
}
