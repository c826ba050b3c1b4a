import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { getPropertyValue, setPropertyValue } from '#app/helpers/propertyPath.ts';
import type { ComputedAssignment, ComputedPropertyRule } from '#app/types/formTemplates.ts';
import type { OpenRecord } from '#app/types/records.ts';

function listAt(record: OpenRecord, path: string): unknown[] | undefined {
  const list = getPropertyValue(record, path);
  return Array.isArray(list) ? list : undefined;
}

function assign(result: OpenRecord, entity: OpenRecord, assignment: ComputedAssignment): void {
  const { name } = assignment;
  const value = assignment.val || (assignment.value ?? assignment.val);
  const stored = listAt(entity, name) ?? [];
  const write = (written: unknown) => setPropertyValue(result, name, written);

  switch (assignment.op || assignment.operator || 'set') {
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

/** The properties written by the rules that match the entity; null when none matches. */
export function getComputedProperties(
  entity: OpenRecord,
  rules: readonly ComputedPropertyRule[] | null | undefined,
): OpenRecord | null {
  const matching = rules?.filter(({ when }) => getPredicate(when)(entity));
  if (!matching?.length) return null;
  const result: OpenRecord = {};
  for (const assignment of matching.flatMap(({ set }) => set ?? [])) assign(result, entity, assignment);
  return result;
}
