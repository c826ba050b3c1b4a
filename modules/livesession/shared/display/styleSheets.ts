export function createSheet(css: string, media = ''): CSSStyleSheet {
  const sheet = new CSSStyleSheet({ media });
  sheet.replaceSync(css);
  return sheet;
}

/** Returns nothing for another site's sheet, which can't be read. */
export function readRules(sheet: CSSStyleSheet): CSSRule[] | undefined {
  try {
    return Array.from(sheet.cssRules);
  } catch {
    return undefined;
  }
}

export const textOf = (rules: Iterable<CSSRule>): string =>
  Array.from(rules, ({ cssText }) => cssText).join('\n');
