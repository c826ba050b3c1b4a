/**
 * Builds one style sheet out of the cases and finds those that reach too far. The sheet sets a
 * custom property named after a case's index, and `wrongMatches` looks for that property on each
 * element, so both must get the same array in the same order. A case's sheet text closes as many
 * braces as its selectors open, plus the one of its own rule: a case with one `{` splits in two
 * and ends in `}}`.
 */
const root = '.livesession-container';
/**
 * The pages that hold a live. As one `:is()`, it can be put before a selector, or stand alone
 * where the page itself may match too.
 */
const page = ':is(.livesessionpage, .livesessionwall)';

/** Selectors of a live's style sheet, some with nested rules, and what of the document each of them may match. */
export const selectorCases: [selectors: string, matches: string | null][] = [
  ['.step-item', '.step-item'],
  ['.livesession-steps > * .step-item:has(h1, p)', '.step-item:has(h1, p)'],
  ['div, header', `${page} :is(div, header), ${page}`],
  [':not(h1, div)', `${page} :not(h1, div)`],
  [':nth-child(1 of :not(style))', `${page} :nth-child(1 of :not(style)), ${page}`],
  ['.step-item:not(.app-shell *)', '.step-item'],
  ['.step-area { > .step-item, &:has(> .x)', '.step-area > .step-item'],
  ['@media (width > 1px) { .step-area { @supports (gap: 0) { .step-item', '.step-item'],

  [':root, :host', root],
  ['html, body', root],
  ['html body:has(.step-item)', root],
  [':root:not(.dark) .step-item', '.step-item'],
  ['body > .livesession-steps', '.livesession-steps'],

  ['html:has(.app-header) .step-item', null],
  [':has(a[href^="/"], .app-header) .step-item', null],
  [':has(.app-header) *', null],
  ['.step-item:is(.app-shell *)', null],
  ['.step-item:where(#approot:has(.app-header) *)', null],
  ['.step-item:not(:not(.app-shell *))', null],
  ['.step-item:nth-last-child(n of #approot *)', null],
  ['[class~="app-shell" i] .step-item', null],
  ['*|body:has(.app-header) .step-item', null],
  ['header ~ * .step-item', null],
  [`${root} ~ *, ${page} ~ *, ${page} + *`, null],
  [':scope:has(.app-header), &:has(.app-header)', null],
  [':host-context(:has(.app-header)) *', null],
  ['.step-item { .app-shell:has(&) &', null],
  ['.step-item { :is(header ~ *) &', null],
  [`${root} { :has(> &) > *:not(&)`, null],
  ['.app-shell { & .step-item', null],
  ['.step-item { @layer base { html:has(.app-header) &', null],
];

/** Marks what each of them matches. */
export const markingSheet = selectorCases
  .map(
    ([selectors], index) => `${selectors} { --case-${index}: yes ${'}'.repeat(selectors.split('{').length)}`,
  )
  .join('\n');

/** Runs in the page and returns the cases that match anything else, with the classes of what they match. */
export function wrongMatches(cases: typeof selectorCases): unknown[] {
  // Without `inherits: false`, whatever lies inside a marked element would count as marked. A name
  // can be registered once per document, so a second call in the same page throws.
  for (const index of cases.keys())
    CSS.registerProperty({ name: `--case-${index}`, syntax: '*', inherits: false });
  // Read once per element and used for all cases.
  const styles = Array.from(document.querySelectorAll('*'), (element) => ({
    element,
    style: getComputedStyle(element),
  }));
  return cases.flatMap(([selectors, expected], index) => {
    // An element that no rule marked has an empty value here, which the filter drops.
    const marked = styles.filter(({ style }) => style.getPropertyValue(`--case-${index}`));
    const matches = marked.map(({ element }) => element);
    // A case with `null` wants no match at all.
    const wanted = expected ? [...document.querySelectorAll(expected)] : [];
    // Neither list holds an element twice, so equal lengths and full inclusion mean the same
    // elements.
    const isRight = matches.length === wanted.length && wanted.every((element) => matches.includes(element));
    // A case whose expected selector finds nothing is returned as wrong too, since the page then
    // proves nothing about it.
    return isRight && !(expected && !wanted.length)
      ? []
      : [[selectors, matches.map(({ className }) => className)]];
  });
}
