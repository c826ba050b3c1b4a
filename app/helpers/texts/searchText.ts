import { removeDiacritics } from './text.ts';

/** Keyboards type the straight one, while texts are written with the typographic ones. */
export const apostrophes = /['’‘ʼ´`′]/g;
/** Letters that Unicode doesn't take apart into a plain one and an accent. */
const plainLetters: Record<string, string> = {
  ...{ ø: 'o', ł: 'l', đ: 'd', ß: 'ss', ı: 'i' },
  ...{ Ø: 'O', Ł: 'L', Đ: 'D', ẞ: 'SS' },
};
/** Dictation, phones and copied names put these around the words. */
export const edges = /^[\s,;.:!?"“”«»()]+|[\s,;.:!?"“”«»()]+$/g;

/** The spelling in which all searches compare texts. Case and the accents of Western European letters are left to them. */
export const plainSpelling = (text: string): string =>
  text
    .normalize('NFC')
    .replace(/\p{Cf}/gu, '')
    .replace(/[^\0-ÿ]+/gu, (letters) => letters.normalize('NFD').replace(/[\u0300-\u036f]/g, ''))
    .replace(/[øłđßıØŁĐẞ]/g, (letter) => plainLetters[letter] ?? letter)
    .replace(apostrophes, "'");

/** Folds what doesn't matter in a search: case, accents, commas, hyphens, and the kinds of apostrophes and blanks. */
export const foldText = (text: string): string =>
  removeDiacritics(plainSpelling(text))
    .replace(/[“”„]/g, '"')
    .replace(/[\s,;‐‑–-]+/g, ' ')
    .trim();

/** The words of a typed text, folded like the texts in which they are sought, and without the punctuation around them. */
export function typedWords(typed: string): string[] {
  const words = foldText(typed).split(' ').filter(Boolean);
  const plainWords = words.map((word) => word.replace(edges, '')).filter(Boolean);
  return plainWords.length > 0 ? plainWords : words;
}

/** Returns a test for one typed text. A record passes if its texts contain each of the words, wherever that is. */
export function textSearch(typed: string): (...texts: unknown[]) => boolean {
  const words = typedWords(typed);
  return (...texts) => {
    if (words.length === 0) return true;
    const folded = foldText(texts.filter((text) => text && typeof text === 'string').join(' '));
    return words.every((word) => folded.includes(word));
  };
}

/** The same test for people by their names, and by any other texts. */
export function personSearch(typed: string) {
  const isWanted = textSearch(typed);
  return ({ firstname, lastname }: { firstname?: unknown; lastname?: unknown }, ...others: unknown[]) =>
    isWanted(firstname, lastname, ...others);
}
