/** Adds a condition to the element that each selector of a list styles. Expects the browser's own notation. */
export function narrowSelectors(selectors: string, condition: string): string {
  const tokens = selectors.match(/\\.|"(\\.|[^"\\])*"|'(\\.|[^'\\])*'|::|./gs) ?? [];
  let depth = 0;
  let isNarrowed = false;
  let result = '';
  const narrow = () => {
    if (!isNarrowed) result += condition;
    isNarrowed = true;
  };
  for (const token of tokens) {
    if (token === '(' || token === '[') depth += 1;
    if (token === ')' || token === ']') depth -= 1;
    // A pseudo-element comes last.
    if (!depth && (token === '::' || token === ',')) narrow();
    if (!depth && token === ',') isNarrowed = false;
    result += token;
  }
  narrow();
  return result;
}

type RuleList = Pick<CSSStyleSheet, 'cssRules' | 'deleteRule' | 'insertRule'>;

/** Rules that hold others or none, and reach no element by themselves. */
const harmless = /^(@(media|supports|container|layer|namespace|starting-style)\b|[^@])/;
/** What these name is the whole document's. In a layer, it loses against the app's own of the same name. */
const naming = /^@((-webkit-)?keyframes|font-face)\b/;

function narrowRule(rule: CSSStyleRule, condition: string): boolean {
  const given = rule.selectorText;
  rule.selectorText = narrowSelectors(given, condition);
  return rule.selectorText !== given;
}

function confine(list: RuleList, condition: string): void {
  for (let index = list.cssRules.length - 1; index >= 0; index -= 1) {
    const rule = list.cssRules[index] as CSSRule;
    const isNaming = naming.test(rule.cssText);
    const isConfined = 'selectorText' in rule ? narrowRule(rule as CSSStyleRule, condition) : true;
    if ('insertRule' in rule) confine(rule as CSSGroupingRule, condition);
    const confined = rule.cssText;
    if (isConfined && harmless.test(confined)) continue;
    list.deleteRule(index);
    if (isNaming) list.insertRule(`@layer scoped {${confined}}`, index);
  }
}

/** Confines a style sheet to the matching elements and what they hold, also in browsers without `@scope`. */
export function scopedCss(css: string, selector: string): string {
  // Parsed by the browser, which also ends what the sheet leaves open.
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(css);
  confine(sheet, `:where(${selector}, ${selector} *)`);
  return Array.from(sheet.cssRules, (rule) => rule.cssText).join('\n');
}
