import type { EntityFieldTemplate } from '#app/types/records.ts';
import type { Label, LanguageBag } from '#app/types/texts.ts';

/** The rules of the lead form editor. */

export const fieldTypes = [
  { type: 'Text', textKey: 'field.text' },
  { type: 'MultiLineText', textKey: 'field.multilinetext' },
  { type: 'SelectList', textKey: 'field.selectlist' },
  { type: 'MultiSelectList', textKey: 'field.multiselectlist' },
  { type: 'Number', textKey: 'field.number' },
];

export const isList = ({ type }: EntityFieldTemplate): boolean => /^(multi)?selectlist$/i.test(type ?? '');

/** A number is always asked as a rating. */
export function withType(
  { defaultDisplay, ...field }: EntityFieldTemplate,
  type: string,
): EntityFieldTemplate {
  return { ...field, type, ...(type === 'Number' && { defaultDisplay: 'Rating' }) };
}

/** A label that is a plain text serves every language. */
export const labelsIn = (languages: readonly string[], labels: Label | undefined): LanguageBag =>
  typeof labels === 'string' ? Object.fromEntries(languages.map((code) => [code, labels])) : (labels ?? {});

export function hasAllLabels(languages: readonly string[], labels: Label | undefined): boolean {
  const texts = labelsIn(languages, labels);
  return languages.every((code) => texts[code]?.trim());
}

/** Replaces the item that has the same key, or else appends it. */
export function upsert<Item extends { key: string }>(items: readonly Item[], item: Item): Item[] {
  const index = items.findIndex(({ key }) => key === item.key);
  return index < 0 ? [...items, item] : items.with(index, item);
}

export function move<Item>(items: readonly Item[], index: number, step: -1 | 1): Item[] {
  const [item, neighbour] = [items[index], items[index + step]];
  return item && neighbour ? items.with(index, neighbour).with(index + step, item) : [...items];
}
