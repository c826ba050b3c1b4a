import { readRules, textOf } from './styleSheets.ts';

/** Folds the case as browsers do, in any script, and drops the size before the first name of a `font`. */
const namesIn = (value: string) =>
  value
    .toUpperCase()
    .toLowerCase()
    .split(/[,:()!]/)
    .map((part) =>
      part
        .replace(/["'\\]/g, '')
        .trim()
        .replace(/^.*\d\S* /s, ''),
    );

export const fontName = (font: string): string => namesIn(font)[0] ?? '';

/**
 * The names of the fonts that the elements, and the style sheets among them, are shown in. Those that a text names after
 * a font which the page brings itself are only for the characters that it lacks.
 */
export function usedFonts(elements: Iterable<Element>): Set<string> {
  const used = new Set(
    Array.from(document.styleSheets, (sheet) => readRules(sheet) ?? [])
      .flat()
      .filter((rule) => rule instanceof CSSFontFaceRule)
      .map(({ style }) => fontName(style.getPropertyValue('font-family'))),
  );
  const brought = new Set(used);
  const lists = new Set<string>();
  for (const element of elements) {
    lists.add(getComputedStyle(element).fontFamily);
    const sheet =
      element instanceof HTMLStyleElement || element instanceof HTMLLinkElement ? element.sheet : null;
    // What isn't on the screen yet.
    const css = textOf((sheet && readRules(sheet)) ?? []);
    for (const list of css.match(/(font|font-family|--[-\w]+): [^;{}]+/g) ?? []) lists.add(list);
  }
  for (const list of lists) {
    for (const name of namesIn(list)) {
      used.add(name);
      if (brought.has(name)) break;
    }
  }
  return used;
}
