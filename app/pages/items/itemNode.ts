import type { ItemTemplateConfig, ItemTemplateNode } from '#app/types/templates.ts';

type GivenTemplate = ItemTemplateConfig | ItemTemplateNode | string | null | undefined;

interface ItemNode extends Pick<ItemTemplateConfig, 'customCSS' | 'templateOptions'> {
  node?: ItemTemplateNode | undefined;
  /** The class for the list around the items, which are outlined if their template brings no style sheet. */
  listClass: string | undefined;
}

/** Normalises an item template, which is either a configuration or the root node itself. */
export function getItemNode(itemtemplate: GivenTemplate, unstyledClass = 'defaultitem'): ItemNode {
  // A string here is the name of a template that was not found.
  if (!itemtemplate || typeof itemtemplate === 'string') return { listClass: unstyledClass };
  const { template, customCSS, templateOptions } = itemtemplate as ItemTemplateConfig;
  return template
    ? { node: template, customCSS, templateOptions, listClass: customCSS ? undefined : unstyledClass }
    : { node: itemtemplate as ItemTemplateNode, listClass: unstyledClass };
}
