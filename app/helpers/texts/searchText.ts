import { removeDiacritics } from './text.ts';

/** Keyboards type the straight one, while texts are written with the typographic ones. */
export const apostrophes = /['’‘ʼ´`′]/g;
/** Letters that Unicode doesn't take apart into a plain one and an accent. */
const plainLetters: Record<string, string> = { ø: 'o', ł: 'l', đ: 'd', ß: 'ss' };
/** Dictation, phones and copied names put these around the words. */
export const edges = /^[\s,;.:!?"“”«»()]+|[\s,;.:!?"“”«»()]+$/g;

/** Folds what doesn't matter in a search: case, accents, commas, and the kinds of apostrophes, hyphens and blanks. */
export const foldText = (text: string): string =>
  removeDiacritics(text.normalize('NFD').replace(/[\u0300-\u036f\p{Cf}]/gu, ''))
    .replace(/[øłđß]/g, (letter) => plainLetters[letter] ?? letter)
    .replace(apostrophes, "'")
    .replace(/[“”„]/g, '"')
    .replace(/[‐‑–]/g, '-')
    .replace(/[\s,;]{2,}|[^\S ]|[,;]/g, ' ')
    .trim();

/** A typed text, folded like the texts that it is sought in, and without the punctuation around it. */
export function foldTyped(typed: string): string {
  const folded = foldText(typed);
  return folded.replace(edges, '') || folded;
}

/**
 * Returns a test for one typed text. A record passes if its texts contain it, be it within one of them or across several
 * that are shown in a row.
 */
export function textSearch(typed: string): (...texts: unknown[]) => boolean {
  const wanted = foldTyped(typed);
  return (...texts) =>
    !wanted || foldText(texts.filter((text) => text && typeof text === 'string').join(' ')).includes(wanted);
}

export const isNameField = (field: string) => /(^|\.)(first|last)name$/.test(field);

/** The order in which the fields of people are read, so that "first last" is found as well as "last first". */
export function searchedOrder<Field extends string>(fields: readonly Field[]): Field[] {
  const names = fields.filter(isNameField);
  return [...names, ...names.slice(0, -1), ...fields.filter((field) => !isNameField(field))];
}

/** The same test for people by their names, and by any other texts. */
export function personSearch(typed: string) {
  const isWanted = textSearch(typed);
  return ({ firstname, lastname }: { firstname?: unknown; lastname?: unknown }, ...others: unknown[]) =>
    isWanted(firstname, lastname, firstname, ...others);
}
