import { textIn } from '#app/helpers/texts/textIn.ts';
import type { OptionGroup } from '#app/types/formTemplates.ts';
import type { ValuesListEntry } from '#app/types/records.ts';
import type { I18nResource, Label } from '#app/types/texts.ts';

/** Finds a value by its key in any letter case, depth first. */
export function getFieldValue(
  valuesList: readonly ValuesListEntry[] | null | undefined,
  key: string,
): ValuesListEntry | null {
  const wanted = key.toLowerCase();
  for (const entry of valuesList ?? []) {
    const found = entry.key?.toLowerCase() === wanted ? entry : getFieldValue(entry.valuesList, key);
    if (found) return found;
  }
  return null;
}

/** A field's own label, or else the text "<entity>.<key>". */
export function getFieldLabel(
  entityName: string | null | undefined,
  key: string,
  labels?: Label | null,
  i18n?: I18nResource | null,
): string {
  const textKey = `${entityName ?? ''}.${key}`.toLowerCase();
  return i18n ? i18n.translateCustom(textKey, labels) : textKey;
}

/** Converts an option group of an older template to a values list. */
export function optionGroupValues({ values }: OptionGroup): ValuesListEntry[] {
  return Object.entries(values ?? {}).flatMap(([key, labels]) => (labels ? [{ key, labels }] : []));
}

const sortText = ({ key, labels }: ValuesListEntry, language: string | undefined) =>
  (textIn(labels, language) || key)
    .replace(/<[^>]*>/, '')
    .trim()
    .toLowerCase();

/** Sorts by label for "az" and "za", by code unit and without a label's opening tag. Other orders keep the list. */
export function sortValuesList(
  valuesList: ValuesListEntry[],
  order: string | undefined,
  language: string | undefined,
): ValuesListEntry[] {
  if (order !== 'az' && order !== 'za') return valuesList;
  const direction = order === 'az' ? 1 : -1;
  return valuesList
    .map((entry) => ({ entry, text: sortText(entry, language) }))
    .sort((a, b) => direction * (Number(a.text > b.text) - Number(a.text < b.text)))
    .map(({ entry }) => entry);
}
