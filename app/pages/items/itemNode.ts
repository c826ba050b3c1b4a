import type { ItemTemplateConfig, ItemTemplateNode } from '#app/types/templates.ts';

type GivenTemplate = ItemTemplateConfig | ItemTemplateNode | string | null | undefined;

interface ItemNode extends Pick<ItemTemplateConfig, 'customCSS' | 'templateOptions'> {
  node?: ItemTemplateNode | undefined;
}

/** Normalises an item template, which is either a configuration or the root node itself. */
export function getItemNode(itemtemplate: GivenTemplate): ItemNode {
  // A string here is the name of a template that was not found.
  if (!itemtemplate || typeof itemtemplate === 'string') return {};
  const { template, customCSS, templateOptions } = itemtemplate as ItemTemplateConfig;
  return template
    ? { node: template, customCSS, templateOptions }
    : { node: itemtemplate as ItemTemplateNode };
}
