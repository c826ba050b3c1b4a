/** Confines a style sheet to the inside of the matching elements. A browser without `@scope` gets it unchanged. */
export function scopedCss(css: string, selector: string): string {
  if (!('CSSScopeRule' in window)) return css;
  // Parsed first, since a stray closing brace would end the scope.
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(css);
  const rules = Array.from(sheet.cssRules, (rule) => rule.cssText).join('\n');
  // Strings come back without their escapes, and a "</style>" in one would end the style element of serialised markup.
  return `@scope (${selector}) {${rules.replace(/<(?=[/\w!])/g, '\\3c ')}}`;
}
