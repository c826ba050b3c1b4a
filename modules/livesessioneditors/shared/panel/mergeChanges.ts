const isContainer = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

const haveSameShape = (a: object, b: object) =>
  Array.isArray(a) ? Array.isArray(b) && a.length === b.length : !Array.isArray(b);

/** Whether two documents say the same. An absent property and one without a value do. */
export function haveSameContent(a: unknown, b: unknown): boolean {
  if (a === b || (a ?? b ?? null) === null) return true;
  if (!isContainer(a) || !isContainer(b) || !haveSameShape(a, b)) return false;
  return Object.keys({ ...a, ...b }).every((key) => haveSameContent(a[key], b[key]));
}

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
