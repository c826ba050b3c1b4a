import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { isSameValue } from '#app/helpers/records/mergeChanges.ts';
import { getPropertyValue, setPropertyValue } from '#app/helpers/records/propertyPath.ts';
import type { ComputedAssignment, ComputedPropertyRule } from '#app/types/formTemplates.ts';
import type { OpenRecord } from '#app/types/records.ts';

type Rules = readonly ComputedPropertyRule[] | null | undefined;

const operatorOf = ({ op, operator }: ComputedAssignment) => op || operator || 'set';
const operandOf = ({ val, value }: ComputedAssignment) => val || (value ?? val);

function listAt(record: OpenRecord, path: string): unknown[] | undefined {
  const list = getPropertyValue(record, path);
  return Array.isArray(list) ? list : undefined;
}

function withoutLast(list: unknown[], value: unknown): unknown[] {
  const position = list.lastIndexOf(value);
  return position < 0 ? list : list.filter((_, index) => index !== position);
}

function assign(result: OpenRecord, entity: OpenRecord, assignment: ComputedAssignment): void {
  const { name } = assignment;
  const value = operandOf(assignment);
  const stored = listAt(entity, name) ?? [];
  const write = (written: unknown) => setPropertyValue(result, name, written);

  switch (operatorOf(assignment)) {
    case 'set':
      write(value);
      break;
    case 'clear':
      write(null);
      break;
    case 'push':
      write([...stored, value]);
      break;
    case 'pushDistinct': {
      const list = listAt(result, name) ?? stored;
      if (!list.includes(value)) write([...list, value]);
      break;
    }
    case 'remove': {
      const position = stored.indexOf(value);
      if (position >= 0) write(stored.filter((_, index) => index !== position));
      break;
    }
  }
}

const matchingRules = (entity: OpenRecord, rules: Rules) =>
  rules?.filter(({ when }) => getPredicate(when)(entity)) ?? [];

const assignmentsOf = (rules: readonly ComputedPropertyRule[]) =>
  rules.flatMap(({ set }) => set ?? []).filter(({ name }) => name);

function write(entity: OpenRecord, matching: readonly ComputedPropertyRule[]): OpenRecord | null {
  if (!matching.length) return null;
  const result: OpenRecord = {};
  for (const assignment of assignmentsOf(matching)) assign(result, entity, assignment);
  return result;
}

/** The properties written by the rules that match the entity; null when none matches. */
export const getComputedProperties = (entity: OpenRecord, rules: Rules): OpenRecord | null =>
  write(entity, matchingRules(entity, rules));

/** As `getComputedProperties`, with the rules that match only through what others write. */
export function computeFrom(entered: OpenRecord, rules: Rules): OpenRecord | null {
  let matching = matchingRules(entered, rules);
  for (;;) {
    const computed = write(entered, matching);
    const added = matchingRules({ ...entered, ...computed }, rules).filter(
      (rule) => !matching.includes(rule),
    );
    if (added.length === 0) return computed;
    // In the rules' own order, since a later one wins.
    matching = (rules ?? []).filter((rule) => matching.includes(rule) || added.includes(rule));
  }
}

/** A value of the entity without what the matching rules have added to it, if it is a list. */
export function withoutAdditions(value: unknown, key: string, entity: OpenRecord, rules: Rules): unknown {
  if (!Array.isArray(value)) return value;
  return assignmentsOf(matchingRules(entity, rules))
    .filter((assignment) => assignment.name === key && operatorOf(assignment).startsWith('push'))
    .reduce((list, assignment) => withoutLast(list, operandOf(assignment)), value);
}

/** The properties of a record that the rules may write. */
export const computedKeys = (rules: Rules): Set<string> =>
  new Set(assignmentsOf(rules ?? []).map(({ name }) => name.split('.')[0] ?? ''));

/**
 * A record as it was before the rules wrote into it. The record does not tell: a value that the rules would give again
 * counts as theirs.
 */
export function withoutComputed(record: OpenRecord, rules: Rules): OpenRecord {
  let entered = record;
  for (const key of computedKeys(rules)) {
    if (record[key] == null) continue;
    const { [key]: value, ...others } = entered;
    const isComputed = isSameValue(computeFrom(others, rules)?.[key], value);
    entered = isComputed ? others : { ...others, [key]: withoutAdditions(value, key, entered, rules) };
  }
  return entered;
}

/** The computed properties of a record that may already hold them. */
export const computeAfresh = (record: OpenRecord, rules: Rules): OpenRecord | null =>
  computeFrom(withoutComputed(record, rules), rules);
