// Reusing one collator is much faster than `localeCompare` on long lists.
export const { compare: compareTexts } = new Intl.Collator();

/** Orders records by a text. Records without that text come first. */
export const byText =
  <T>(textOf: (record: T) => string | undefined) =>
  (a: T, b: T): number =>
    compareTexts(textOf(a) ?? '', textOf(b) ?? '');
