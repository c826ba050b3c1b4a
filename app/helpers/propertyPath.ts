function member(object: unknown, key: string): unknown {
  return (object as Record<string, unknown>)[key];
}

/** The value at a path such as "contact.phones[0]"; undefined as soon as a step is missing. */
export function getPropertyValue(object: unknown, path: string | null | undefined): unknown {
  if (!path) return null;
  if (object == null) return object;
  let current = object;
  for (const segment of path.split('.')) {
    if (current == null) return undefined;
    const [, name = '', index] = /^(.*)\[(\d+)\]$/.exec(segment) ?? [];
    const list = index && member(current, name);
    current = Array.isArray(list) ? list[Number(index)] : member(current, segment);
  }
  return current ?? undefined;
}

/**
 * Writes a value at a dotted path and makes the missing objects on the way. Gives the object that received the
 * value when it isn't the given one.
 */
export function setPropertyValue(object: object, path: string | null | undefined, value: unknown): unknown {
  if (!path) return null;
  const steps = path.split('.');
  const last = steps.pop() ?? '';
  let current = object as Record<string, unknown>;
  for (const step of steps) {
    // Inherited members are not followed: a path from a form must not reach the prototypes of every object.
    const next = Object.hasOwn(current, step) && current[step] ? current[step] : {};
    current[step] = next;
    current = next as Record<string, unknown>;
  }
  current[last] = value;
  return steps.length > 0 ? current : undefined;
}
