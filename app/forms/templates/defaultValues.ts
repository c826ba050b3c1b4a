import { setPropertyValue } from '#app/helpers/records/propertyPath.ts';
import type { OpenRecord } from '#app/types/records.ts';

interface FieldGroup<Field> {
  fields?: readonly Field[];
  groups?: readonly FieldGroup<Field>[];
}

type GroupsWithDefaults = readonly FieldGroup<{ key: string; defaultValues?: unknown }>[] | null | undefined;

/** Every field of the groups; those of nested groups come before a group's own. */
export function allFields<Field>(groups: readonly FieldGroup<Field>[] | null | undefined): Field[] {
  return (groups ?? []).flatMap((group) => [...allFields(group.groups), ...(group.fields ?? [])]);
}

/** A copy of the initial values with the fields' defaults written over it. Falsy defaults are ignored. */
export function getDefaultValues(groups: GroupsWithDefaults, initialValues?: OpenRecord | null): OpenRecord {
  const values = { ...initialValues };
  for (const field of allFields(groups)) {
    if (field?.defaultValues) setPropertyValue(values, field.key, field.defaultValues);
  }
  return values;
}

/** Adds the defaults that the entity lacks. Returns the entity itself when it lacks none. */
export function mergeEntityWithDefaultValues(
  entity: OpenRecord | null | undefined,
  groups: GroupsWithDefaults,
  initialValues?: OpenRecord | null,
): OpenRecord {
  const defaults = getDefaultValues(groups, initialValues);
  if (!entity) return defaults;
  return Object.keys(defaults).every((key) => Object.hasOwn(entity, key))
    ? entity
    : { ...defaults, ...entity };
}
