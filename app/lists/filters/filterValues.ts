import dayjs from 'dayjs';
import type { EntityFieldTemplate, FieldTemplateRecord } from '#app/types/records.ts';
import type { EntityFilterSet, FilterValue } from './filterTypes.ts';

export const dayFormat = 'YYYY-MM-DD';
export const timeKeys = ['timeslottime', 'timeslottimefrom', 'timeslottimeto'] as const;

/** The search text if it is long enough to apply, else an empty string. */
export function activeSearchText(filters: EntityFilterSet | null | undefined): string {
  const text = filters?.searchtext ?? '';
  return text.length > 2 ? text : '';
}

/** Converts a filter's value, a list or a string joined by "+", to a list of strings. */
export function filterValues(value: FilterValue): string[] {
  if (value == null || value === '') return [];
  if (!Array.isArray(value)) return String(value).split('+');
  return value.map((entry) => (entry instanceof Date ? dayjs(entry).format(dayFormat) : String(entry)));
}

/** Finds a field of the entity by its key, ignoring case. */
export function findTemplateField(
  fieldTemplate: FieldTemplateRecord | null | undefined,
  key: string,
): EntityFieldTemplate | undefined {
  const wanted = key.toLowerCase();
  return fieldTemplate?.template?.fields?.find((field) => field.key?.toLowerCase() === wanted);
}
