/*
 * Decides by the kinds a form is filled for whether a field applies and whether it must be
 * answered; `disableApplyFor` takes the kinds out of both decisions.
 */
import type { FieldDescriptor, Kinds } from './descriptorTypes.ts';

const shareKind = (kinds: readonly string[], applyFor: Kinds) =>
  applyFor?.some((kind) => kinds.includes(kind)) ?? false;

export function checkIfIsApplicable(
  { applyTo }: Pick<FieldDescriptor, 'applyTo'>,
  applyFor?: Kinds,
  disableApplyFor?: boolean,
): boolean {
  return disableApplyFor || !applyTo?.length || shareKind(applyTo, applyFor);
}

/** When the form is filled for given kinds, `isMandatoryFor` overrides `isMandatory` either way. */
export function checkIfIsMandatory(
  { isMandatory, isMandatoryFor }: Pick<FieldDescriptor, 'isMandatory' | 'isMandatoryFor'>,
  applyFor?: Kinds,
  disableApplyFor?: boolean,
): boolean {
  // An empty `applyFor` is still truthy, so it matches no kind and the field becomes optional.
  if (!disableApplyFor && applyFor && isMandatoryFor?.length) return shareKind(isMandatoryFor, applyFor);
  return Boolean(isMandatory);
}
