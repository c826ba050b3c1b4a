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

/**
 * Folds what doesn't matter in a search: case, accents, the punctuation between words, and the kinds of apostrophes. What
 * belongs to a word stays, as in "C++", "R&D" and "2.0".
 */
export const foldText = (text: string): string =>
  removeDiacritics(plainSpelling(text))
    .replace(/\B[.']|[.']\B/g, ' ')
    .replace(/[\s,;:!?…|·•"“”„«»()[\]/‐‑–—-]+/g, ' ')
    .trim();

const wordsOf = (folded: string): string[] => folded.match(/[\p{L}\p{M}\p{N}]+/gu) ?? [];

export const isNameField = (field: string) => /(^|\.)(first|last)name$/.test(field);

/**
 * Returns the test of all lists and pickers for one typed text. It takes folded texts, one of which has to contain the
 * typed one as it is. People are also found by several words in any order, each of which begins a word of their names.
 */
export function foldedSearch(typed: string) {
  const wanted = foldText(typed);
  const words = wordsOf(wanted);
  return (texts: readonly string[], names: readonly string[] = []): boolean => {
    if (!wanted || texts.some((text) => text.includes(wanted))) return true;
    if (words.length < 2 || names.length === 0) return false;
    const nameWords = names.flatMap(wordsOf);
    return words.every((word) => nameWords.some((nameWord) => nameWord.startsWith(word)));
  };
}

const foldAll = (texts: readonly unknown[]) =>
  texts.map((text) => (typeof text === 'string' ? foldText(text) : ''));

/** The same test for texts as they are. */
export function textSearch(typed: string) {
  const isWanted = foldedSearch(typed);
  return (...texts: unknown[]): boolean => isWanted(foldAll(texts));
}

/** The same test for people by their names, and by any other texts. */
export function personSearch(typed: string) {
  const isWanted = foldedSearch(typed);
  return ({ firstname, lastname }: { firstname?: unknown; lastname?: unknown }, ...others: unknown[]) => {
    const names = foldAll([firstname, lastname]);
    return isWanted([...names, ...foldAll(others)], names);
  };
}
