import type { OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';

/** The widths that settings of items may name, smallest first. */
export const visualStates = ['XXXXS', 'XXXS', 'XXS', 'XS', 'S', 'M', 'L', 'XL'];

/** One value, or one per width with a default. */
export type ItemsSetting = string | Record<string, string>;

export interface ItemsProperties {
  itemsAlign: string;
  itemsLayout: string;
  itemtemplate: ItemTemplateConfig | undefined;
}

const notSet = 'ukn';

/** A setting given per width: the largest width that is reached and has a value wins. */
function forStates(setting: unknown, activeStates: readonly string[]): string {
  if (typeof setting !== 'object' || !setting) return String(setting || notSet);
  const values = setting as Record<string, string | undefined>;
  const state = visualStates.findLast((name) => values[name] && activeStates.includes(name));
  return (state && values[state]) || values.default || notSet;
}

/** How the items of a content stand: what the content says, else its item template, else the type of bloc. */
export function getItemsProperties(
  activeStates: readonly string[] | null | undefined,
  properties: OpenRecord | null | undefined,
  itemtemplate: ItemTemplateConfig | undefined,
  defaultAlign?: ItemsSetting,
  defaultLayout?: ItemsSetting,
): ItemsProperties {
  const states = [...(activeStates ?? []), 'XXS'];
  return {
    itemsAlign: forStates(properties?.itemsAlign || itemtemplate?.itemsAlign || defaultAlign, states),
    itemsLayout: forStates(properties?.itemsLayout || itemtemplate?.itemsLayout || defaultLayout, states),
    itemtemplate,
  };
}
