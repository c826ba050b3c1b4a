/*
 * Compares validation errors by field, code and bounds, and lists of them position by position, so
 * the same errors in another order differ.
 */
import type { FieldValidationError } from '../formTypes.ts';

export const isSameError = (a: FieldValidationError, b: FieldValidationError | undefined): boolean =>
  a.field === b?.field && a.error === b.error && a.min === b.min && a.max === b.max;

export const areSameErrors = (
  a: readonly FieldValidationError[],
  b: readonly FieldValidationError[],
): boolean => a === b || (a.length === b.length && a.every((error, index) => isSameError(error, b[index])));
