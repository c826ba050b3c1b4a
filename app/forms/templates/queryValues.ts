import { type Query, queryValue } from '#app/helpers/queryString.ts';
import type { EntityFieldTemplate, OpenRecord } from '#app/types/records.ts';
import { EntityFieldTypes, lowerCaseType } from './fieldTypes.ts';

/** How a link writes the values that prefill a form. */
export interface QueryFormat {
  /** Returns the query key of a field. */
  keyOf(fieldKey: string): string;
  listSeparator: string;
  trueTexts: readonly string[];
}

function readValue(text: string, field: EntityFieldTemplate, format: QueryFormat): unknown {
  switch (lowerCaseType(field)) {
    case EntityFieldTypes.multiSelectList:
      return text.split(format.listSeparator).map((item) => item.trim());
    case EntityFieldTypes.bool:
      return format.trueTexts.includes(text);
    case EntityFieldTypes.number: {
      const number = Number.parseFloat(text);
      return Number.isFinite(number) ? number : undefined;
    }
    case EntityFieldTypes.file:
      return undefined;
    default:
      return text;
  }
}

/**
 * The values that a query gives for these fields, converted by field type. Empty values, unreadable numbers and
 * files are left out; a repeated key gives its first value.
 */
export function fieldValuesFromQuery(
  query: Query,
  fields: readonly EntityFieldTemplate[] | null | undefined,
  format: QueryFormat,
): OpenRecord {
  return Object.fromEntries(
    (fields ?? []).flatMap((field) => {
      const text = queryValue(query, format.keyOf(field.key));
      const value = text ? readValue(text, field, format) : undefined;
      return value === undefined ? [] : [[field.key, value]];
    }),
  );
}
