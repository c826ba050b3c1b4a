/** Merges the tables that several features contribute. A key defined twice is an error: one would hide the other. */
export function mergeUnique<T>(tables: (Record<string, T> | undefined)[]): Record<string, T> {
  const merged: Record<string, T> = {};
  for (const [key, value] of tables.flatMap((table) => Object.entries(table ?? {}))) {
    if (key in merged) throw new Error(`The sandbox defines "${key}" twice.`);
    merged[key] = value;
  }
  return merged;
}
