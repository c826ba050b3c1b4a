/** Confines a style sheet to the inside of the matching elements. A browser without `@scope` gets it unchanged. */
export function scopedCss(css: string, selector: string): string {
  if (!('CSSScopeRule' in window)) return css;
  // Parsed first, since a stray closing brace would end the scope.
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(css);
  return `@scope (${selector}) {${Array.from(sheet.cssRules, (rule) => rule.cssText).join('\n')}}`;
}
