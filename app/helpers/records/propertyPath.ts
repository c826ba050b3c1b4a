type Reader = (object: unknown) => unknown;
type Properties = Record<string, unknown> | null | undefined;

/** Compiles one path segment. Each kind of segment gets its own closure, which the engine can optimise. */
function step(read: Reader | undefined, segment: string): Reader {
  const [, name, index] = /^(.*)\[(\d+)\]$/.exec(segment) ?? [];
  if (name !== undefined) {
    const place = Number(index);
    return (record) => {
      const object = (read ? read(record) : record) as Properties;
      const list = object?.[name];
      return Array.isArray(list) ? list[place] : object?.[segment];
    };
  }
  if (read) return (record) => (read(record) as Properties)?.[segment];
  return (record) => (record as Properties)?.[segment];
}

/** Reads a path such as "event.timeslots[0].startDate"; undefined as soon as a step is missing. */
export function propertyReader(path: string): Reader {
  const [first = '', ...others] = path.split('.');
  return others.reduce(step, step(undefined, first));
}

// Cached: templates contain few paths, and they are read for every item of every list.
const readers = new Map<string, Reader>();

/** The value at a path such as "contact.phones[0]"; undefined as soon as a step is missing. */
export function getPropertyValue(object: unknown, path: string | null | undefined): unknown {
  if (!path) return null;
  if (object == null) return object;
  let read = readers.get(path);
  if (!read) {
    read = propertyReader(path);
    readers.set(path, read);
  }
  return read(object) ?? undefined;
}

/**
 * Writes a value at a dotted path, creating missing objects. For a nested path, returns the object that received
 * the value.
 */
export function setPropertyValue(object: object, path: string | null | undefined, value: unknown): unknown {
  if (!path) return null;
  const steps = path.split('.');
  const last = steps.pop() ?? '';
  let current = object as Record<string, unknown>;
  for (const step of steps) {
    // Inherited properties are not followed, to prevent prototype pollution through a form's path.
    const next = Object.hasOwn(current, step) && current[step] ? current[step] : {};
    current[step] = next;
    current = next as Record<string, unknown>;
  }
  current[last] = value;
  return steps.length > 0 ? current : undefined;
}
