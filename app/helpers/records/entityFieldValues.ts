import type { EntityFieldTemplate, ValuesListEntry } from '#app/types/records.ts';
import type { I18nResource, Label } from '#app/types/texts.ts';
import { getPropertyValue } from './propertyPath.ts';

/** Finds an entry by its exact key, depth first. A number and its decimal text are the same key. */
export function getValueFromValueList(
  valuesList: readonly ValuesListEntry[] | null | undefined,
  key: unknown,
): ValuesListEntry | undefined {
  if (key == null) return undefined;
  for (const entry of valuesList ?? []) {
    const found = String(entry.key) === String(key) ? entry : getValueFromValueList(entry.valuesList, key);
    if (found) return found;
  }
  return undefined;
}

/**
 * A record's value for a field. The keys of select fields become their labels, or their entries without a translator.
 * An unknown key stays as it is in a select field, and leaves a gap in a multi-select field.
 */
export function getEntityFieldValues(
  field: EntityFieldTemplate,
  record: unknown,
  translator?: Pick<I18nResource, 'translateBag'> | null,
): unknown {
  const stored = getPropertyValue(record, field.key);
  const value = translator && field.isLocalizable ? translator.translateBag(stored as Label) : stored;
  const resolve = (key: unknown) => {
    const entry = getValueFromValueList(field.valuesList, key);
    return entry && translator ? translator.translateBag(entry.labels) : entry;
  };
  switch (field.type?.toLowerCase()) {
    case 'selectlist':
      return resolve(value) ?? value;
    case 'multiselectlist':
      return Array.isArray(value) ? value.map(resolve) : value;
    default:
      return value;
  }
}
