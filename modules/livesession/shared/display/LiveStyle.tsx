import { useLayoutEffect, useRef } from 'react';
import { confineCss } from './liveCss.ts';

/** By the elements that tell their order. */
const sheets = new Map<Element, CSSStyleSheet>();

const byPlace = ([a]: [Element, unknown], [b]: [Element, unknown]) =>
  a.compareDocumentPosition(b) & Node.DOCUMENT_POSITION_FOLLOWING ? -1 : 1;

function setSheet(place: Element, sheet?: CSSStyleSheet): void {
  const former = new Set(sheets.values());
  if (sheet) sheets.set(place, sheet);
  else sheets.delete(place);
  const others = document.adoptedStyleSheets.filter((other) => !former.has(other));
  document.adoptedStyleSheets = [...others, ...[...sheets].sort(byPlace).map(([, own]) => own)];
}

/** The custom CSS of a live, a step or an item. It applies to the whole live, and to nothing else. */
export function LiveStyle({ css }: { css: string | null | undefined }) {
  const place = useRef<HTMLStyleElement>(null);
  useLayoutEffect(() => {
    const element = place.current;
    if (!element || !css) return undefined;
    setSheet(element, confineCss(css));
    // Some scripts measure what the sheets may have changed.
    element.dispatchEvent(new Event('load'));
    return () => setSheet(element);
  }, [css]);
  return css ? <style ref={place} /> : null;
}
