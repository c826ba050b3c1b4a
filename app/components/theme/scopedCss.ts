/** Confines a style sheet to the inside of the matching elements. A browser without `@scope` gets it unchanged. */
export function scopedCss(css: string, selector: string): string {
  if (!('CSSScopeRule' in window)) return css;
  // Parsed first, since a stray closing brace would end the scope.
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(css);
  const rules = Array.from(sheet.cssRules, (rule) => rule.cssText).join('\n');
  // A string comes back without its escapes, and "</style>" would end the style element of serialised markup.
  return `@scope (${selector}) {${rules.replaceAll('</', '<\\/')}}`;
}
