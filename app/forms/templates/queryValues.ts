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

const yesNoTypes: readonly string[] = [EntityFieldTypes.bool, EntityFieldTypes.nullablebool];

/** A consent, or what the platform grants by: a link must not send these if its user never sees them. */
const needsToBeSeen = (field: EntityFieldTemplate): boolean =>
  yesNoTypes.includes(lowerCaseType(field)) || ['status', 'kinds'].includes(field.key);

/**
 * The values that a query gives for an entity's fields, converted by field type. The form need not show all of them:
 * campaigns have hidden codes. Empty values, unreadable numbers and files are left out; a repeated key gives its first
 * value.
 */
export function fieldValuesFromQuery(
  query: Query,
  { entityTemplate, groups, applyFor, entityValue }: PrefilledForm,
  format: QueryFormat,
): OpenRecord {
  if (!entityTemplate?.fields) return {};
  const pages = getMergedTemplate(entityTemplate, groups);
  const fields = entityTemplate.fields.filter(Boolean);
  const free = fields.filter((field) => !needsToBeSeen(field)).map(({ key }) => key);
  function withoutUnseen(values: OpenRecord): OpenRecord {
    const datacontext = { entity: { ...entityValue, ...values } };
    const questions = applicableEntries(pages, datacontext, applyFor).filter(isQuestion);
    const allowed = new Set([...free, ...questions.map(({ key }) => key)]);
    const kept = Object.entries(values).filter(([key]) => allowed.has(key));
    // A value that is left out may be what another field was shown for.
    return kept.length === Object.keys(values).length ? values : withoutUnseen(Object.fromEntries(kept));
  }
  return withoutUnseen(
    Object.fromEntries(
      fields.flatMap((field) => {
        const text = queryValue(query, format.keyOf(field.key));
        const value = text ? readValue(text, field, format) : undefined;
        return value === undefined ? [] : [[field.key, value]];
      }),
    ),
  );
}
