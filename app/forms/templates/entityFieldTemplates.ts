/** Pure functions that read an entity's field template and a form template. */
export { getComputedProperties } from './computedProperties.ts';
export { getDefaultValues, mergeEntityWithDefaultValues } from './defaultValues.ts';
export { EntityFieldTypes, FieldTypes, shouldAlwaysBeDisplayed } from './fieldTypes.ts';
export { checkIfIsApplicable, checkIfIsMandatory } from './kinds.ts';
export {
  getMergedGroup,
  getMergedTemplate,
  mergeEntityFieldTemplateToExtendedFieldsFormFieldTemplate,
  transformEntityFieldTemplateToExtendedFieldsFormFieldTemplate,
} from './mergeTemplates.ts';
export { getFieldLabel, getFieldValue } from './valuesLists.ts';
