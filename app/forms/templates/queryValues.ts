import { type Query, queryValue } from '#app/helpers/urls/queryString.ts';
import type { FormTemplateGroup } from '#app/types/formTemplates.ts';
import type { EntityFieldTemplate, EntityTemplate, OpenRecord } from '#app/types/records.ts';
import { applicableEntries, isQuestion } from './applicableEntries.ts';
import type { Kinds } from './descriptorTypes.ts';
import { EntityFieldTypes, lowerCaseType } from './fieldTypes.ts';
import { getMergedTemplate } from './mergeTemplates.ts';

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

/** The form that a link prefills. */
export interface PrefilledForm {
  entityTemplate: EntityTemplate | null | undefined;
  /** Without any, the form shows every field of the entity. */
  groups?: readonly FormTemplateGroup[] | null | undefined;
  applyFor?: Kinds;
  /** The entity that the form starts from. */
  entityValue?: OpenRecord | null | undefined;
}

/**
 * The values that a query gives for the fields that a form shows, converted by field type: a link must not send what
 * its user never sees. Empty values, unreadable numbers and files are left out; a repeated key gives its first value.
 */
export function fieldValuesFromQuery(
  query: Query,
  { entityTemplate, groups, applyFor, entityValue }: PrefilledForm,
  format: QueryFormat,
): OpenRecord {
  if (!entityTemplate?.fields) return {};
  const pages = getMergedTemplate(entityTemplate, groups);
  function withoutUnseen(values: OpenRecord): OpenRecord {
    const datacontext = { entity: { ...entityValue, ...values } };
    const questions = applicableEntries(pages, datacontext, applyFor).filter(isQuestion);
    const shown = new Set(questions.map(({ key }) => key));
    const seen = Object.entries(values).filter(([key]) => shown.has(key));
    // A value that is left out may be what another field was shown for.
    return seen.length === Object.keys(values).length ? values : withoutUnseen(Object.fromEntries(seen));
  }
  return withoutUnseen(
    Object.fromEntries(
      entityTemplate.fields.filter(Boolean).flatMap((field) => {
        const text = queryValue(query, format.keyOf(field.key));
        const value = text ? readValue(text, field, format) : undefined;
        return value === undefined ? [] : [[field.key, value]];
      }),
    ),
  );
}
