import type { Label } from '#app/types/texts.ts';

// Reusing one collator is much faster than `localeCompare` on long lists.
export const { compare: compareTexts } = new Intl.Collator();

/** Orders records by a text. A record without that text is equal to every other one. */
export const byText =
  <T>(textOf: (record: T) => string | undefined) =>
  (a: T, b: T): number => {
    const first = textOf(a);
    const second = textOf(b);
    return first && second ? compareTexts(first, second) : 0;
  };

/** A label's text in exactly that language, without falling back to another one. */
export function textIn(
  label: Label | null | undefined,
  language: string | null | undefined,
): string | undefined {
  return (typeof label === 'string' ? label : label?.[language ?? '']) ?? undefined;
}
