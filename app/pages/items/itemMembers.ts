import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { getPropertyValue } from '#app/helpers/utils.ts';
import type { FilterExpression, Predicate } from '#app/types/filters.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import { displayContent } from '../blocVisibility.ts';
import type { ItemTemplateProps } from './itemTypes.ts';

/** What the nodes of an item template read: the data context of the page first, then the item. */

type Scope = Pick<ItemTemplateProps, 'data' | 'datacontext'>;

const isUsable = (value: unknown) => (Array.isArray(value) ? value.length > 0 : Boolean(value));

export function getMember({ data, datacontext }: Scope, name: string): unknown {
  const value = getPropertyValue(datacontext, name);
  return isUsable(value) ? value : getPropertyValue(data, name);
}

/** A copy of the record with a value at a dotted path; the record itself may belong to a template. */
export function withMember(record: unknown, path: string, value: unknown): OpenRecord {
  const [step = '', ...rest] = path.split('.');
  const members = record as OpenRecord | undefined;
  return { ...members, [step]: rest.length ? withMember(members?.[step], rest.join('.'), value) : value };
}

// The conditions stand in the template, which all items of all lists share.
const compiled = new WeakMap<readonly FilterExpression[], Predicate>();

export function holds(conditions: readonly FilterExpression[], record: unknown): boolean {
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
      ? showIf.every((name) => isUsable(getMember(scope, name)))
      : holds(showIf, { ...scope.datacontext, ...scope.data });
    if (!isMet) return false;
  }
  return displayContent(scope.user, requireConnexion, requireRegistration);
}
