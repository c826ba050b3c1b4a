/*
 * Turns the values of an entity into a flat list of error codes with the field each belongs to.
 * `validateEntity` drops the groups that do not apply, `validateEntityFormGroup` pairs each entry
 * with its entity field, and `validateField` judges one value. The first two call each other to
 * descend into nested groups. The only state kept between calls is the cache of compiled patterns.
 */
import { looselyEqual } from '#app/data/filters/filterExpressions.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { EntityFieldTemplate, EntityTemplate, OpenRecord } from '#app/types/records.ts';
import type { FieldValidationError } from '../formTypes.ts';
import type { FieldDescriptor, Kinds, MergedGroup } from '../templates/descriptorTypes.ts';
import { EntityFieldTypes, FieldTypes, lowerCaseType } from '../templates/fieldTypes.ts';
import { checkIfIsMandatory } from '../templates/kinds.ts';
import { findEntityField } from '../templates/mergeTemplates.ts';
import { trimText } from '../trimTexts.ts';
import { mailPattern } from './mailPattern.ts';

type Entity = OpenRecord | null | undefined;
type Field = Pick<EntityFieldTemplate, 'key' | 'type' | 'value'>;

/**
 * `0` and `false` count as filled in, so a mandatory `bool` that holds `false` raises no
 * `required`.
 */
const isBlank = (value: unknown) => value == null || value === '' || (Array.isArray(value) && !value.length);

/** The value of each language of a localizable field, or else the value alone. */
const partsOf = (value: unknown, { isLocalizable }: FieldDescriptor): unknown[] =>
  isLocalizable && value && typeof value === 'object' ? Object.values(value).map(trimText) : [value];

/**
 * One blank language makes a localizable field empty: `{ en: 'a', fr: ' ' }` is empty, but `{ en:
 * 'a' }` is not, because only the languages present in the value are looked at.
 */
const isEmpty = (value: unknown, descriptor: FieldDescriptor) =>
  descriptor.isLocalizable ? !value || partsOf(value, descriptor).some(isBlank) : isBlank(value);

/**
 * Shared by all forms. The expressions are compiled without flags, so `test` keeps no position in
 * them and they can be reused.
 */
const patterns = new Map<string, RegExp | null>();

/** Compiles an organiser's pattern once; null when it is not a regular expression. */
function compile(source: string): RegExp | null {
  // Asks `has`, because null is a cached result too: a broken pattern is compiled and logged once,
  // not at each validation.
  if (!patterns.has(source)) {
    try {
      patterns.set(source, new RegExp(source));
    } catch (error) {
      getLogger('UI').warn(`invalid regular expression in a form: ${source}`, error);
      patterns.set(source, null);
    }
  }
  return patterns.get(source) ?? null;
}

/** Undefined for a field that has no pattern. */
function patternOf(type: string, field: Field, { regex }: FieldDescriptor): RegExp | null | undefined {
  // The order decides which pattern counts. A `mail` field with a `regex` of its own is tested
  // against that one and no longer as an address.
  if (type === EntityFieldTypes.regex) return compile(field.value ?? '');
  if (regex) return compile(regex);
  return type === EntityFieldTypes.mail ? mailPattern : undefined;
}

function boundErrors(field: string, measure: number, { min, max }: FieldDescriptor, prefix: '' | 'number') {
  const errors: FieldValidationError[] = [];
  // Bounds are inclusive: with `max: 5` a measure of 5 passes, while 12 gives `numberabovemax`.
  // The bound travels with the error.
  if (min && measure < Number(min)) errors.push({ field, error: `${prefix}bellowmin`, min });
  if (max && measure > Number(max)) errors.push({ field, error: `${prefix}abovemax`, max });
  return errors;
}

/** A pattern, where there is one, replaces the test of the bounds. */
function contentErrors(value: unknown, field: Field, descriptor: FieldDescriptor): FieldValidationError[] {
  const type = lowerCaseType(field);
  const pattern = patternOf(type, field, descriptor);
  // Undefined leads on to the bounds, whereas null, a pattern that did not compile, skips them as
  // well.
  if (pattern !== undefined) {
    // A broken pattern accepts any value, so that a mistake in it does not block the form. In a
    // localizable field each language must match: with `^\d+$`, `{ en: '1', fr: 'b' }` is invalid.
    const matches = !pattern || partsOf(value, descriptor).every((part) => pattern.test(String(part)));
    return matches ? [] : [{ field: field.key, error: 'invalid' }];
  }
  if (type === EntityFieldTypes.number) return boundErrors(field.key, Number(value), descriptor, 'number');
  const isText = type === EntityFieldTypes.text || type === EntityFieldTypes.multiLineText;
  // Text is measured by its length after trimming. The object of a localizable field is not a
  // string, so its bounds are not tested.
  return isText && typeof value === 'string' ? boundErrors(field.key, value.length, descriptor, '') : [];
}

export function validateField(
  entity: Entity,
  field: Field,
  descriptor: FieldDescriptor,
  _datacontext?: OpenRecord,
  applyFor?: Kinds,
  disableApplyFor?: boolean,
): FieldValidationError[] {
  const value = trimText(entity?.[field.key]);
  const errors: FieldValidationError[] = [];
  // Independent of the test below, so one field can raise both: a mandatory `bool` that requires
  // `true` and holds undefined gives `requiredvalue` and `required`.
  if (descriptor.requiredValue && !looselyEqual(value, descriptor.requiredValue))
    errors.push({ field: field.key, error: 'requiredvalue' });
  // Content is judged only when there is some: an optional text with `min: 5` may stay blank.
  if (!isEmpty(value, descriptor)) errors.push(...contentErrors(value, field, descriptor));
  else if (checkIfIsMandatory(descriptor, applyFor, disableApplyFor))
    errors.push({ field: field.key, error: 'required' });
  return errors;
}

/** Does not test the group's own condition, nor that of a "recaptcha" entry. */
export function validateEntityFormGroup(
  entity: Entity,
  group: MergedGroup,
  template: EntityTemplate,
  datacontext: OpenRecord,
  applyFor?: Kinds,
  disableApplyFor?: boolean,
): FieldValidationError[] {
  const errors: FieldValidationError[] = [];
  for (const entry of group.fields) {
    const field =
      entry.type === FieldTypes.recaptcha
        ? entry
        : entry.isApplicable(datacontext, applyFor, disableApplyFor) && findEntityField(template, entry.key);
    // Nothing is raised for an entry that does not apply or has no entity field in the template.
    if (field) errors.push(...validateField(entity, field, entry, datacontext, applyFor, disableApplyFor));
  }
  // Goes through `validateEntity` so that the conditions of the nested groups are tested. Their
  // errors follow those of the group's own entries.
  return errors.concat(
    validateEntity(entity, template, group.groups ?? [], datacontext, applyFor, disableApplyFor),
  );
}

export function validateEntity(
  entity: Entity,
  template: EntityTemplate,
  groups: readonly MergedGroup[],
  datacontext: OpenRecord,
  applyFor?: Kinds,
  disableApplyFor?: boolean,
): FieldValidationError[] {
  // A group that does not apply is dropped with all it contains, including nested groups and any
  // `recaptcha` entry.
  return groups
    .filter((group) => group.isApplicable(datacontext, applyFor, disableApplyFor))
    .flatMap((group) =>
      validateEntityFormGroup(entity, group, template, datacontext, applyFor, disableApplyFor),
    );
}
