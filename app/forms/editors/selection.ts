/** The rules that the editors of several values share. */
import type { ValuesListEntry } from '#app/types/records.ts';
import { keyOfObject, keyText } from '../formModel.ts';

/** Counts of keys; 0 sets no bound. */
interface Bounds {
  min?: number;
  max?: number;
}

export const selectedKeys = (value: unknown): string[] =>
  Array.isArray(value) ? value.map((element) => keyText(keyOfObject(element) ?? element) as string) : [];

export const keysAmong = (keys: readonly string[], entries: readonly ValuesListEntry[]): string[] =>
  keys.filter((key) => entries.some((entry) => entry.key === key));

export const isFull = (count: number, { max }: Bounds): boolean => Boolean(max) && count >= Number(max);

/** Adds or removes a key; undefined when the bounds refuse it. `count` is what they are compared with. */
export function toggleKey(
  keys: readonly string[],
  key: string,
  bounds: Bounds,
  count = keys.length,
): string[] | undefined {
  if (!keys.includes(key)) return isFull(count, bounds) ? undefined : [...keys, key];
  return count <= (bounds.min ?? 0) ? undefined : keys.filter((other) => other !== key);
}
