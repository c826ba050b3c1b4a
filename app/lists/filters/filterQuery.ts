/** A filter set as the query of a list's URL. Values are encoded here and once more by the query codec. */
import dayjs from 'dayjs';
import { getValueFromValueList } from '#app/helpers/records/entityFieldValues.ts';
import { decodeOnce, type Query } from '#app/helpers/urls/queryString.ts';
import type { EntityFieldTemplate, FieldTemplateRecord } from '#app/types/records.ts';
import type { EntityFilterSet, FilterValue } from './filterTypes.ts';
import { activeSearchText, dayFormat, filterValues, timeKeys } from './filterValues.ts';

/** In a list's URL, these name its place, also if an organiser's field has the same name. */
const placeKeys = ['page', 'group'];

/** Bounds the work on a URL that holds a long run of "+". */
const maxPartsOfKey = 8;

function toText(value: FilterValue): string {
  if (value && typeof value === 'object' && 'hours' in value) return `${value.hours}:${value.minutes ?? 0}`;
  return filterValues(value).join('+');
}

export function getFiltersAsUrlParams(filters: EntityFilterSet | null | undefined): Record<string, string> {
  if (!filters) return {};
  const params: Record<string, string> = { searchtext: encodeURIComponent(activeSearchText(filters)) };
  for (const [key, value] of Object.entries(filters)) {
    const text = key === 'searchtext' ? '' : toText(value);
    if (text) params[key] = encodeURIComponent(text);
  }
  return params;
}

/** Splits at "+", except inside a key of the field's own list, such as "C++". */
function splitKeys(text: string, { valuesList }: EntityFieldTemplate): string[] {
  const parts = text.split('+');
  const keys: string[] = [];
  while (parts.length > 0) {
    let count = Math.min(parts.length, maxPartsOfKey);
    while (count > 1 && !getValueFromValueList(valuesList, parts.slice(0, count).join('+'))) count--;
    keys.push(parts.splice(0, count).join('+'));
  }
  return keys;
}

function fieldValue(field: EntityFieldTemplate, text: string): FilterValue {
  switch (field.type?.toLowerCase()) {
    case 'selectlist': {
      const keys = splitKeys(text, field);
      return keys.some((key) => key.includes('+')) ? keys : text;
    }
    case 'multiselectlist':
      return splitKeys(text, field);
    case 'bool':
      return text === 'empty' ? text : ['true', '1'].includes(text.toLowerCase());
    default:
      return text;
  }
}

const isDay = (text: string) => /^\d{4}-\d\d-\d\d$/.test(text) && dayjs(text).format(dayFormat) === text;

/** Reads the fixed keys and the fields of the entity. Links that encode their values only once read the same. */
export function getFiltersFromUrlParams(
  query: Query | null | undefined,
  fieldTemplate?: FieldTemplateRecord | null,
): EntityFilterSet {
  const filters: EntityFilterSet = {};
  const read = (key: string) => decodeOnce([query?.[key] ?? []].flat().join('+'));

  const searchtext = read('searchtext');
  if (searchtext) filters.searchtext = searchtext;
  for (const field of fieldTemplate?.template?.fields ?? []) {
    if (placeKeys.includes(field.key)) continue;
    const text = read(field.key);
    if (text) filters[field.key] = fieldValue(field, text);
  }
  const days = read('timeslotday');
  if (days && days !== 'all') filters.timeslotday = days.split('+').filter(isDay);
  for (const key of timeKeys) {
    const [hours, minutes] = read(key).split(':');
    if (hours) filters[key] = { hours, minutes };
  }
  return filters;
}
