const isContainer = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

const haveSameShape = (a: object, b: object) =>
  Array.isArray(a) ? Array.isArray(b) && a.length === b.length : !Array.isArray(b);

/**
 * Merges two copy-on-write edits of the same `base`. Where both changed a value, or the length of a list, the
 * later one wins.
 */
export function mergeChanges<T>(base: T | undefined, earlier: T, later: T): T {
  if (later === base) return earlier;
  if (earlier === base || !isContainer(earlier) || !isContainer(later)) return later;
  const before: Record<string, unknown> = isContainer(base) ? base : {};
  if (!haveSameShape(before, earlier) || !haveSameShape(before, later)) return later;
  const merged = Object.keys({ ...earlier, ...later }).map(
    (key) => [key, mergeChanges(before[key], earlier[key], later[key])] as const,
  );
  return (Array.isArray(later) ? merged.map(([, value]) => value) : Object.fromEntries(merged)) as T;
}
