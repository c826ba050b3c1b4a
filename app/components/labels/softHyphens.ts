/** Long words, but not those of URLs and mail addresses, which people copy. */
const longWord = /(?<![\p{L}\d/.:@_-])\p{L}{16,}(?![\p{L}\d/:@_-]|\.\p{L})/gu;
/** Before a consonant that starts a syllable. Pairs such as "ch", "st" and "gr" stay together. */
const syllable =
  /(?<=\p{L}{4})(?<![bcdfgkpt](?=[hlr])|s(?=t))(?=[^aeiouyäöüàâéèêîôû][aeiouyäöüàâéèêîôû]\p{L}{2})/giu;

/**
 * Lets long words, such as German compounds, break with a hyphen where they don't fit. Browsers only hyphenate languages
 * that they have a dictionary for, and a word may be in another language than the page.
 */
export const withSoftHyphens = (text: string): string =>
  text.replace(longWord, (word) => word.replace(syllable, '\u00ad'));
