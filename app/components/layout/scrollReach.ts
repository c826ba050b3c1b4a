export function findScroller(element: Element): Element | null {
  for (let parent = element.parentElement; parent; parent = parent.parentElement) {
    const scrolls = /auto|scroll/.test(getComputedStyle(parent).overflowY);
    if (scrolls && parent.scrollHeight > parent.clientHeight) return parent;
  }
  return null;
}

/** Reports whether the element is within the margin around the visible area, now and at every change. */
export function observeReach(element: Element, margin: string, onChange: (isNear: boolean) => void) {
  const observer = new IntersectionObserver(
    (entries) => onChange(entries.at(-1)?.isIntersecting ?? false),
    // The margin only extends the root: with the viewport as root, the scroller would still clip the element.
    { root: findScroller(element), rootMargin: margin },
  );
  observer.observe(element);
  return () => observer.disconnect();
}
