/** By the elements that tell their order. */
const sheets = new Map<Element, CSSStyleSheet[]>();

const byPlace = ([a]: [Element, unknown], [b]: [Element, unknown]) =>
  a.compareDocumentPosition(b) & Node.DOCUMENT_POSITION_FOLLOWING ? -1 : 1;

/** Applies the style sheets of a place in a live, instead of those that it had. */
export function setSheets(place: Element, own: CSSStyleSheet[]): void {
  if (!own.length && !sheets.has(place)) return;
  const former = new Set([...sheets.values()].flat());
  if (own.length) sheets.set(place, own);
  else sheets.delete(place);
  const others = document.adoptedStyleSheets.filter((other) => !former.has(other));
  document.adoptedStyleSheets = [...others, ...[...sheets].sort(byPlace).flatMap(([, given]) => given)];
  // For the scripts that measure what they may have changed.
  place.dispatchEvent(new Event('load'));
}
