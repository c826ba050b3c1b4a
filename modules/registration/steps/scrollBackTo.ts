/** Scrolls an element's top into view, unless it already shows below the element's scroll margin. */
export function scrollBackTo(element: Element | null | undefined, behavior?: ScrollBehavior): void {
  if (!element) return;
  const margin = Number.parseFloat(getComputedStyle(element).scrollMarginTop) || 0;
  if (element.getBoundingClientRect().top < margin) element.scrollIntoView({ behavior, block: 'start' });
}
