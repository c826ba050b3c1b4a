/*
 * Looks up entries in value lists that may be nested, and field definitions by their key; a
 * missing list or template gives undefined.
 */
import type { EntityFieldTemplate, FieldTemplateRecord, ValuesListEntry } from '#app/types/records.ts';

/** Finds the entry with the given key in a list of values, including nested groups. */
export function getFieldValueFor(
  valuesList: readonly ValuesListEntry[] | null | undefined,
  key: unknown,
): ValuesListEntry | undefined {
  for (const entry of valuesList ?? []) {
    // The key is compared as a string, so 12 finds "12". An entry is tested before its own group,
    // and the first match in that order wins.
    const found = entry.key === String(key) ? entry : getFieldValueFor(entry.valuesList, key);
    if (found) return found;
  }
  return undefined;
}

export const getEntityFieldValueFor = (
  field: Pick<EntityFieldTemplate, 'valuesList'> | null | undefined,
  key: unknown,
): ValuesListEntry | undefined => getFieldValueFor(field?.valuesList, key);

export const getFieldDefinition = (
  fieldtemplate: FieldTemplateRecord | null | undefined,
  name: string | undefined,
): EntityFieldTemplate | undefined => fieldtemplate?.template.fields.find(({ key }) => key === name);
