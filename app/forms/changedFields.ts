import type { OpenRecord } from '#app/types/records.ts';

/** An emptied text is as good as one that was never there; "No" is an answer. */
const textOf = (value: unknown) => JSON.stringify(value === '' ? null : (value ?? null));

export const isSameValue = (value: unknown, earlier: unknown): boolean => textOf(value) === textOf(earlier);

/** The fields of a record whose values differ from those of an earlier version. */
export const changedFields = (record: OpenRecord, earlier: OpenRecord): OpenRecord =>
  Object.fromEntries(Object.entries(record).filter(([key, value]) => !isSameValue(value, earlier[key])));
