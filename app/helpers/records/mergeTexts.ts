import type { EntityFieldTemplate } from '#app/types/records.ts';
import { mergeChanges } from './mergeChanges.ts';

/** What separates the parts of a typed text, by the key of its field. Other values, such as a choice, are codes. */
export type TextSeparators = Record<string, string>;

const separators: TextSeparators = { multilinetext: '\n', text: ' / ' };

export const textSeparators = (fields: readonly EntityFieldTemplate[] | undefined): TextSeparators =>
  Object.fromEntries(
    (fields ?? []).flatMap(({ key, type, valuesList, isLocalizable }) => {
      const separator = separators[type?.toLowerCase() ?? ''];
      return separator && !valuesList?.length && !isLocalizable ? [[key, separator]] : [];
    }),
  );

const partsOf = (text: unknown, separator: string): string[] => (text ? String(text).split(separator) : []);

/** Two changes of one text: has what both have added, the newer first, and nothing that either has removed. */
export const mergeTexts = (separator: string, earlier: unknown, newer: unknown, older: unknown): string =>
  mergeChanges(partsOf(earlier, separator), partsOf(newer, separator), partsOf(older, separator)).join(
    separator,
  );
