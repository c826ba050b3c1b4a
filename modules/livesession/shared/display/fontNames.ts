import { readRules, textOf } from './styleSheets.ts';

/** Folds the case as browsers do, in any script, and drops the size before the first name of a `font`. */
const namesIn = (values: string) =>
  values
    .toUpperCase()
    .toLowerCase()
    .split(/[,:()!]/)
    .map((value) =>
      value
        .replace(/["'\\]/g, '')
        .trim()
        .replace(/^.*\d\S* /s, ''),
    );

export const fontName = (font: string): string => namesIn(font)[0] ?? '';

/** The names of the fonts that the elements, and the style sheets among them, use. */
export function usedFonts(elements: Iterable<Element>): Set<string> {
  const values = new Set<string>();
  for (const element of elements) {
    values.add(getComputedStyle(element).fontFamily);
    const sheet =
      element instanceof HTMLStyleElement || element instanceof HTMLLinkElement ? element.sheet : null;
    // What isn't on the screen yet.
    const css = textOf((sheet && readRules(sheet)) ?? []);
    for (const value of css.match(/(font|font-family|--[-\w]+): [^;{}]+/g) ?? []) values.add(value);
  }
  return new Set(namesIn([...values].join()));
}
