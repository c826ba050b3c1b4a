import type { OpenRecord } from '#app/types/records.ts';

/** The record as it is sent: without white space around its texts. Nested texts are left alone. */
export const trimTexts = (record: OpenRecord): OpenRecord =>
  Object.fromEntries(
    Object.entries(record).map(([key, value]) => [key, typeof value === 'string' ? value.trim() : value]),
  );
