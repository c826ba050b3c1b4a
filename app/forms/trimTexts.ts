import type { OpenRecord } from '#app/types/records.ts';
import { mailPattern } from './validation/mailPattern.ts';

/** What Latin texts are made of. Other scripts and emojis need some of the characters without a width. */
const latinText = /^[\0-\u024f\u2010-\u203a\u20ac]*$/;

/** An entered value as it is checked and sent: texts without white space around them, and e-mail addresses without any. */
export function trimText(value: string): string;
export function trimText(value: unknown): unknown;
export function trimText(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  const visible = value.replace(/\p{Cf}/gu, '');
  const address = visible.trim().replace(/[^\S ]/g, '');
  if (mailPattern.test(address)) return address;
  return (latinText.test(visible) ? visible : value).trim();
}

/** The record as it is sent. Nested texts are left alone. */
export const trimTexts = (record: OpenRecord): OpenRecord =>
  Object.fromEntries(Object.entries(record).map(([key, value]) => [key, trimText(value)]));
