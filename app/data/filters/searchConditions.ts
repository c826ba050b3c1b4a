import { apostrophes, edges, isNameField } from '#app/helpers/texts/searchText.ts';
import { visibleText } from '#app/helpers/texts/typedText.ts';
import type { FilterExpression } from '#app/types/filters.ts';

/** The texts to look for where a server compares them: it may know one apostrophe from the other. */
export function spellingsOf(typed: string): string[] {
  const text = visibleText(typed.normalize('NFC')).replace(/ +/g, ' ').replace(edges, '');
  return [...new Set([text, text.replace(apostrophes, "'"), text.replace(apostrophes, '’')])].filter(Boolean);
}

/** Conditions for a server, of which a record has to meet one. None for a text without a word. */
export function searchConditions(fields: readonly string[], typed: string): FilterExpression[] {
  const contains = (names: readonly string[], text: string) =>
    names.flatMap((name) => spellingsOf(text).map((val) => ({ name, op: 'contains', val })));
  const names = fields.filter(isNameField);
  const words = (spellingsOf(typed)[0] ?? '').split(/[ ‐‑–-]/).filter(Boolean);
  const isFullName = names.length > 1 && words.length > 1;
  return [
    ...contains(fields, typed),
    ...(isFullName ? [{ and: words.map((word) => ({ or: contains(names, word) })) }] : []),
  ];
}
