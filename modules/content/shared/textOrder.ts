import type { Label } from '#app/types/texts.ts';

// Reusing one collator is much faster than `localeCompare` on long lists.
export const { compare: compareTexts } = new Intl.Collator();

/** Orders records by a text. Records without that text come first. */
export const byText =
  <T>(textOf: (record: T) => string | undefined) =>
  (a: T, b: T): number =>
    compareTexts(textOf(a) ?? '', textOf(b) ?? '');

/** A label's text in exactly that language, without falling back to another one. */
export function textIn(
  label: Label | null | undefined,
  language: string | null | undefined,
): string | undefined {
  return (typeof label === 'string' ? label : label?.[language ?? '']) ?? undefined;
}
