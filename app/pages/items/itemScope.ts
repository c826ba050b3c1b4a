import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { getPropertyValue } from '#app/helpers/utils.ts';
import type { FilterExpression, Predicate } from '#app/types/filters.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import { displayContent } from '../blocVisibility.ts';
import type { ItemTemplateProps } from './itemTypes.ts';

/** Value lookup for item-template nodes: the page's data context first, then the item. */

type Scope = Pick<ItemTemplateProps, 'data' | 'datacontext'>;

const isNonEmpty = (value: unknown) => (Array.isArray(value) ? value.length > 0 : Boolean(value));

export function getScopeValue({ data, datacontext }: Scope, name: string): unknown {
  const value = getPropertyValue(datacontext, name);
  return isNonEmpty(value) ? value : getPropertyValue(data, name);
}

/**
 * Returns a copy with the value set at a dotted path. The record may belong to a shared template, so it is
 * not mutated.
 */
export function withValueAt(record: unknown, path: string, value: unknown): OpenRecord {
  const [step = '', ...rest] = path.split('.');
  const properties = record as OpenRecord | undefined;
  return {
    ...properties,
    [step]: rest.length ? withValueAt(properties?.[step], rest.join('.'), value) : value,
  };
}

// Cached by identity: the conditions belong to the template, which all items share.
const compiled = new WeakMap<readonly FilterExpression[], Predicate>();

export function matchesConditions(conditions: readonly FilterExpression[], record: unknown): boolean {
  let predicate = compiled.get(conditions);
  if (!predicate) {
    predicate = getPredicate(conditions);
    compiled.set(conditions, predicate);
  }
  return predicate(record);
}

const areNames = (showIf: string[] | FilterExpression[]): showIf is string[] => typeof showIf[0] === 'string';

export function isNodeShown(
  { showIf, requireConnexion, requireRegistration }: ItemTemplateNode,
  scope: Scope & Pick<ItemTemplateProps, 'user'>,
): boolean {
  if (showIf?.length) {
    const isMet = areNames(showIf)
      ? showIf.every((name) => isNonEmpty(getScopeValue(scope, name)))
      : matchesConditions(showIf, { ...scope.datacontext, ...scope.data });
    if (!isMet) return false;
  }
  return displayContent(scope.user, requireConnexion, requireRegistration);
}
