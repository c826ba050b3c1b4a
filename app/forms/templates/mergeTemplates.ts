/*
 * Combines an entity's fields with a form template into descriptors that carry their own
 * `isApplicable` check. `getMergedTemplate` passes the groups to `getMergedGroup`, which recurses
 * into nested groups and has `mergeEntry` pair each entry with its entity field. Without groups,
 * the entity's fields are converted directly. Conditions are turned into predicates during the
 * merge but evaluated against the datacontext of each call, so a merged template stays usable
 * while the form's values change.
 */
import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { nonEmptyLabel } from '#app/helpers/texts/textIn.ts';
import type { FormFieldTemplate, FormTemplateGroup } from '#app/types/formTemplates.ts';
import type { EntityFieldTemplate, EntityTemplate } from '#app/types/records.ts';
import type { ExtendedFieldsFormFieldTemplate, MergedGroup } from './descriptorTypes.ts';
import {
  entryFormTypes,
  FieldTypes,
  lowerCaseType,
  preferredFormType,
  shouldAlwaysBeDisplayed,
  standaloneFormTypes,
} from './fieldTypes.ts';
import { checkIfIsApplicable } from './kinds.ts';

/**
 * Keyed by the template object, so an index can be collected along with its template. A template
 * changed in place after its first lookup would still be answered from the old index; replace the
 * object instead.
 */
const fieldIndexes = new WeakMap<EntityTemplate, Map<string, EntityFieldTemplate>>();

/** The first field with exactly this key. Indexed, since a form looks up every field at every change. */
export function findEntityField(template: EntityTemplate, key: string): EntityFieldTemplate | undefined {
  let index = fieldIndexes.get(template);
  if (!index) {
    // A Map keeps the last of several equal keys, so reversing makes the first field win. `filter`
    // also makes the copy that `reverse` may reorder without touching the template.
    const lastFirst = template.fields.filter(Boolean).reverse();
    index = new Map(lastFirst.map((field) => [field.key, field]));
    fieldIndexes.set(template, index);
  }
  return index.get(key);
}

/**
 * The final `|| undefined` turns both the false of another type and an empty value into undefined.
 */
const fileTypesOf = (field: EntityFieldTemplate, type: string | undefined) =>
  (type === FieldTypes.file && field.value) || undefined;

/** The descriptor of a field that is rendered without a form template. */
export function transformEntityFieldTemplateToExtendedFieldsFormFieldTemplate(
  field: EntityFieldTemplate | null | undefined,
): ExtendedFieldsFormFieldTemplate | undefined {
  if (!field) return undefined;
  // `||` rather than `??` lets an empty `defaultDisplay` fall through to the entity type.
  const type = preferredFormType(field) || standaloneFormTypes.get(lowerCaseType(field));
  return {
    key: field.key,
    type,
    labels: field.labels,
    placeholders: field.placeholders,
    descriptions: field.descriptions,
    remarks: field.remarks,
    applyTo: field.applyTo,
    valuesList: field.valuesList,
    min: field.min,
    max: field.max,
    isLocalizable: field.isLocalizable,
    isMandatory: field.isMandatory,
    isMandatoryFor: field.isMandatoryFor,
    isReadOnlyOnUpdate: field.isReadOnlyOnUpdate,
    groups: [],
    regex: type === FieldTypes.regex ? field.value : undefined,
    mimeTypes: field.mimeTypes || fileTypesOf(field, type),
    isHidden: false,
    isReadOnly: false,
    showIf: [],
    // There is no entry and hence no condition to test, so the datacontext is ignored and only the
    // kinds count.
    isApplicable: (_datacontext, applyFor, disableApplyFor) =>
      checkIfIsApplicable(field, applyFor, disableApplyFor),
  };
}

/** The descriptor of a form entry. An empty property of the entry, such as 0 or no values, leaves the entity field's. */
export function mergeEntityFieldTemplateToExtendedFieldsFormFieldTemplate(
  field: EntityFieldTemplate | null | undefined,
  entry: FormFieldTemplate | null | undefined,
): ExtendedFieldsFormFieldTemplate | undefined {
  if (!field || !entry) return undefined;
  // Only the type "field" defers to the entity field: with a `selectList` it becomes "dropdown".
  // Another entry type is taken as written, and an unmapped entity type leaves the type undefined.
  const type = lowerCaseType(entry) === 'field' ? entryFormTypes.get(lowerCaseType(field)) : entry.type;
  const isShown = getPredicate(entry.showIf);
  return {
    key: field.key,
    type,
    labels: nonEmptyLabel(entry.labels) ?? field.labels,
    placeholders: nonEmptyLabel(entry.placeholders) ?? field.placeholders,
    descriptions: nonEmptyLabel(entry.descriptions) ?? field.descriptions,
    remarks: nonEmptyLabel(entry.remarks) ?? field.remarks,
    min: entry.min || field.min,
    max: entry.max || field.max,
    valuesList: entry.valuesList?.length ? entry.valuesList : field.valuesList,
    valuesListSort: entry.valuesListSort || field.valuesListSort,
    isLocalizable: entry.isLocalizable || field.isLocalizable,
    isMandatory: entry.isMandatory || field.isMandatory,
    isMandatoryFor: entry.isMandatoryFor || field.isMandatoryFor,
    regex: type === FieldTypes.regex ? field.value : entry.regex,
    fileTypes: fileTypesOf(field, type),
    mimeTypes: field.mimeTypes || fileTypesOf(field, type),
    applyTo: field.applyTo,
    groups: entry.groups,
    isHidden: entry.isHidden,
    isReadOnly: entry.isReadOnly,
    validations: entry.validations,
    requiredValue: entry.requiredValue,
    defaultValues: entry.defaultValues,
    autoTrim: entry.autoTrim,
    showIf: [],
    // The kinds come from the entity field and the condition from the entry; both must allow the
    // field.
    isApplicable: (datacontext, applyFor, disableApplyFor) =>
      checkIfIsApplicable(field, applyFor, disableApplyFor) && isShown(datacontext),
  };
}

function mergeEntry(template: EntityTemplate, entry: FormFieldTemplate | null) {
  if (!entry) return undefined;
  // This comes before the lookup because such entries need no entity field and would otherwise be
  // dropped. Kinds do not affect them, only `showIf`.
  if (shouldAlwaysBeDisplayed.includes(lowerCaseType(entry)))
    return { ...entry, isApplicable: getPredicate(entry.showIf) };
  return mergeEntityFieldTemplateToExtendedFieldsFormFieldTemplate(
    findEntityField(template, entry.key),
    entry,
  );
}

/** Entries that name no field of the entity are left out. */
export function getMergedGroup(template: EntityTemplate, group: FormTemplateGroup): MergedGroup {
  // `fields` and `groups` must follow the spread, since they replace the raw entries with merged
  // ones. The group's own condition is not copied into its fields, so callers have to check the
  // group as well.
  return {
    ...group,
    fields: (group.fields ?? []).flatMap((entry) => mergeEntry(template, entry) ?? []),
    groups: group.groups?.map((nested) => getMergedGroup(template, nested)),
    isApplicable: getPredicate(group.showIf),
  };
}

/** Without form groups, the result is one group with every field of the entity. */
export function getMergedTemplate(
  template: EntityTemplate,
  groups?: readonly FormTemplateGroup[] | null,
): MergedGroup[] {
  // An empty array counts as no groups, so it shows the entity's fields rather than an empty form.
  if (groups?.length) return groups.map((group) => getMergedGroup(template, group));
  const fields = template.fields.flatMap(
    (field) => transformEntityFieldTemplateToExtendedFieldsFormFieldTemplate(field) ?? [],
  );
  return [{ fields, showIf: [], isApplicable: () => true }];
}
