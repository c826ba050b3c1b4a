import type { OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';

/** The breakpoints that item settings can use, smallest first. */
export const visualStates = ['XXXXS', 'XXXS', 'XXS', 'XS', 'S', 'M', 'L', 'XL'];

/** One value, or one per breakpoint with a default. */
export type ItemsSetting = string | Record<string, string>;

export interface ItemsProperties {
  itemsAlign: string;
  itemsLayout: string;
  itemtemplate: ItemTemplateConfig | undefined;
}

const notSet = 'ukn';

/** Resolves a responsive setting: the largest active breakpoint that has a value wins. */
function forStates(setting: unknown, activeStates: readonly string[]): string {
  if (typeof setting !== 'object' || !setting) return String(setting || notSet);
  const values = setting as Record<string, string | undefined>;
  const state = visualStates.findLast((name) => values[name] && activeStates.includes(name));
  return (state && values[state]) || values.default || notSet;
}

/**
 * Resolves item alignment and layout. Precedence: the content, its item template, the bloc type's default.
 */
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
