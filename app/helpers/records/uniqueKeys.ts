/** React keys from ids. What organisers have copied keeps its id, and two elements with one key would never leave. */
export function uniqueKeys(ids: readonly unknown[]): string[] {
  const counts = new Map<unknown, number>();
  return ids.map((id) => {
    const count = counts.get(id) ?? 0;
    counts.set(id, count + 1);
    return count ? `${id}#${count}` : String(id);
  });
}
