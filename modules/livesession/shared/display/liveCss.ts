import { fontName, usedFonts } from './fontNames.ts';
import { createSheet } from './styleSheets.ts';

/**
 * Confines the style sheets that a live's speakers write. All elements that a selector names, also within `:has()` or
 * `:not()`, must be in the live, so that no rule changes or depends on the rest of the page.
 */

const pages = '.livesessionpage, .livesessionwall';
/** Conditions without a specificity of their own. */
const isInLive = `:where(:is(${pages}), :is(${pages}) *)`;
const isLiveRoot = ':where(.livesession-container)';

const name = String.raw`(?:[-\w]|[^\0-\x7f]|\\[\da-f]{1,6} |\\[^\da-f])+`;
const text = String.raw`"(?:[^"\\]|\\.)*"`;
/** Ends a name, unless it is a function's. */
const end = String.raw`(?![-\w\\(]|[^\0-\x7f])`;
const count = String.raw`[-+\dn ]+`;

/** What selectors consist of in the browser's own notation. Pseudo-elements with arguments are not among it. */
const parts = {
  // Both mean the live's root, which is not inside itself.
  repeatedRoot: `(?:html|:root)(?: >)? (?=body${end})`,
  root: `(?:html|body|:root|:host|:scope)${end}`,
  type: String.raw`&|(?:(?:${name}|\*)?\|)?(?:${name}|\*)${end}`,
  condition: [
    String.raw`[.#]${name}|\[(?:${text}|[^"'\]\\]|\\.)+\]|:${name}${end}`,
    String.raw`:(?:lang|dir|state)\((?:${text}|[^"'()\\])+\)|:nth-[-a-z]+\((?:${count}|even|odd)\)`,
  ].join('|'),
  list: String.raw`:(?:(?:is|where|not|has)\((?:[>+~] )?|nth-(?:last-)?child\(${count} of )`,
  listEnd: String.raw`\)`,
  pseudoElement: `::${name}(?:::?${name})*${end}`,
  separator: ' ?[>+~,] ?| ',
};
const part = new RegExp(
  Object.entries(parts)
    .map(([kind, pattern]) => `(?<${kind}>${pattern})`)
    .join('|'),
  'giy',
);

/** Returns nothing for selectors that it doesn't understand. `html`, `body` and `:root` mean the live's root. */
export function confineSelectors(selectors: string): string | undefined {
  let length = 0;
  let result = '';
  let isElementOpen = false;
  for (const { 0: given, groups: kinds = {} } of selectors.matchAll(part)) {
    length += given.length;
    if (kinds.pseudoElement || (isElementOpen && (kinds.separator || kinds.listEnd))) result += isInLive;
    // The negation is always true, and keeps the specificity.
    if (kinds.root) result += `:not(${given})${isLiveRoot}`;
    else if (!kinds.repeatedRoot) result += given;
    isElementOpen = Boolean(kinds.root ?? kinds.type ?? kinds.condition ?? kinds.listEnd);
  }
  if (length < selectors.length) return undefined;
  return isElementOpen ? result + isInLive : result;
}

type RuleList = Pick<CSSStyleSheet, 'cssRules' | 'deleteRule' | 'insertRule'>;

/** Rules that hold others or none, and reach no element by themselves. */
const harmless = /^(@(media|supports|container|layer|namespace|starting-style)\b|[^@])/;
/** What these name is the whole document's. In a layer, it loses against the app's own of the same name. */
const naming = /^@((-webkit-)?keyframes|font-face)\b/;

function confineRule(rule: CSSStyleRule): boolean {
  const given = rule.selectorText;
  rule.selectorText = confineSelectors(given) ?? given;
  return rule.selectorText !== given;
}

function confine(list: RuleList, isTaken: (font: string) => boolean): void {
  for (let index = list.cssRules.length - 1; index >= 0; index -= 1) {
    const rule = list.cssRules[index] as CSSRule;
    const isAllowed = rule instanceof CSSStyleRule ? confineRule(rule) : harmless.test(rule.cssText);
    if (isAllowed) {
      if ('insertRule' in rule) confine(rule as CSSGroupingRule, isTaken);
      continue;
    }
    // Faces with other weights or characters would join those that the rest of the page has under the same name.
    const isFree = !(rule instanceof CSSFontFaceRule) || !isTaken(rule.style.getPropertyValue('font-family'));
    const { cssText } = rule;
    list.deleteRule(index);
    if (isFree && naming.test(cssText)) list.insertRule(`@layer scoped {${cssText}}`, index);
  }
}

/**
 * Returns a sheet to adopt. As text, it would lose what the browser can't write down: all that a shorthand sets with a
 * variable, once another property changes a part of it.
 */
export function confineCss(css: string, media?: string): CSSStyleSheet {
  const sheet = createSheet(css, media);
  let names: Set<string> | undefined;
  confine(sheet, (font) => {
    names ??= usedFonts(document.querySelectorAll(`:not(${isInLive})`));
    return names.has(fontName(font));
  });
  return sheet;
}
