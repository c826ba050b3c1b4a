/** What a form derives from its two templates, once for each pair of them. */
import { getLogger } from '#app/helpers/logging.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { EntityTemplate, OpenRecord, ValuesListEntry } from '#app/types/records.ts';
import type { EntityFormProps, FieldValidationError } from './formTypes.ts';
import { isQuestion } from './templates/applicableEntries.ts';
import { allFields } from './templates/defaultValues.ts';
import type {
  ExtendedFieldsFormFieldTemplate,
  FieldDescriptor,
  MergedGroup,
} from './templates/descriptorTypes.ts';
import { EntityFieldTypes, FieldTypes, lowerCaseType } from './templates/fieldTypes.ts';
import { getMergedTemplate } from './templates/mergeTemplates.ts';
import { getFieldValue, optionGroupValues } from './templates/valuesLists.ts';
import { validateEntity, validateEntityFormGroup } from './validation/validation.ts';

interface ChoiceField {
  key: string;
  isMultiple: boolean;
  /** The values of the entity field and of its form entries together. */
  allowed: ValuesListEntry[];
}

export interface FormModel {
  groups: MergedGroup[];
  choiceFields: ChoiceField[];
  captchas: ExtendedFieldsFormFieldTemplate[];
  /** What the user may be asked, by key. */
  questions: ReadonlyMap<string, FieldDescriptor>;
}

export function createFormModel(
  template: EntityTemplate,
  formGroups: EntityFormProps['entityFormTemplate'],
): FormModel {
  const groups = getMergedTemplate(template, formGroups);
  const entries = allFields(groups);
  const choiceFields = template.fields.filter(Boolean).flatMap((field) => {
    const isMultiple = lowerCaseType(field) === EntityFieldTypes.multiSelectList;
    if (!isMultiple && lowerCaseType(field) !== EntityFieldTypes.selectList) return [];
    const offered = entries
      .filter(({ key }) => key === field.key)
      .flatMap((entry) => [...(entry.valuesList ?? []), ...(entry.groups ?? []).flatMap(optionGroupValues)]);
    return { key: field.key, isMultiple, allowed: [...(field.valuesList ?? []), ...offered] };
  });
  return {
    groups,
    choiceFields,
    captchas: entries.filter(({ type }) => type === FieldTypes.recaptcha),
    questions: new Map(entries.filter(isQuestion).map((entry) => [entry.key, entry])),
  };
}

/** The key of a value that is stored as `{key, labels}` instead of as its key. */
export const keyOfObject = (value: unknown): unknown =>
  typeof value === 'object' ? (value as OpenRecord | null)?.key : undefined;

/** Imports may store the key of a chosen value as a number. */
export const keyText = (key: unknown): unknown => (typeof key === 'number' ? String(key) : key);

function cleanList(value: unknown, allowed: ValuesListEntry[]): unknown[] {
  if (!Array.isArray(value)) return [];
  const kept = value.filter((element) => {
    const objectKey = keyOfObject(element);
    if (objectKey) getLogger('UI').warn('invalid entity format', element);
    const key = keyText(objectKey ?? element);
    return typeof key === 'string' && getFieldValue(allowed, key);
  });
  // An unchanged list keeps its identity, so that its editor does not re-render.
  return kept.length === value.length ? value : kept;
}

function cleanChoice(value: unknown, allowed: ValuesListEntry[]): unknown {
  const key = keyText(keyOfObject(value) ?? value);
  if (typeof key !== 'string' || allowed.length === 0) return undefined;
  return getFieldValue(allowed, key) ? value : null;
}

/** Removes, in place, the values of choice fields that no list offers. */
export function cleanUpEntityValue(entity: OpenRecord, { choiceFields }: FormModel): OpenRecord {
  for (const { key, isMultiple, allowed } of choiceFields) {
    if (entity[key]) entity[key] = (isMultiple ? cleanList : cleanChoice)(entity[key], allowed);
  }
  return entity;
}

export const isPaged = (showGroup: EntityFormProps['showGroup']): showGroup is number =>
  typeof showGroup === 'number' && showGroup >= 0;

function without(entries: readonly ExtendedFieldsFormFieldTemplate[], groups: MergedGroup[]): MergedGroup[] {
  if (entries.length === 0) return groups;
  return groups.map((group) => ({
    ...group,
    fields: group.fields.filter((entry) => !entries.includes(entry)),
    groups: group.groups && without(entries, group.groups),
  }));
}

/** The errors that the templates find in the part of the form that is shown. */
export function templateErrors(
  entity: OpenRecord,
  model: FormModel,
  props: EntityFormProps,
): FieldValidationError[] {
  const { entityTemplate, showGroup, applyFor, disableAppyFor } = props;
  const datacontext = { ...props.datacontext, entity };
  // A reCAPTCHA that is not rendered could never be solved. The server still checks the token.
  const unseen = model.captchas.filter(
    (entry) => isInShell() || entry.isHidden || !entry.isApplicable(datacontext, applyFor, disableAppyFor),
  );
  const groups = without(unseen, model.groups);
  if (!isPaged(showGroup))
    return validateEntity(entity, entityTemplate, groups, datacontext, applyFor, disableAppyFor);
  const page = groups[showGroup];
  return page
    ? validateEntityFormGroup(entity, page, entityTemplate, datacontext, applyFor, disableAppyFor)
    : [];
}
