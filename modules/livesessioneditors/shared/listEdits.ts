/** Copy-on-write list edits. Items are found by identity; an item that is not in the list changes nothing. */

export const replaceItem = <T>(list: readonly T[], item: T, changed: T): T[] =>
  list.map((other) => (other === item ? changed : other));

export const removeItem = <T>(list: readonly T[], item: T): T[] => list.filter((other) => other !== item);

/** A position outside the list leaves the order as it is. */
export function moveItem<T>(list: readonly T[], item: T, position: number): T[] {
  if (!list.includes(item) || position < 0 || position >= list.length) return [...list];
  const others = removeItem(list, item);
  return [...others.slice(0, position), item, ...others.slice(position)];
}
