/** From the designed size down to a fifth of it. Steps, so that a changing number of votes doesn't resize the text. */
const scales = Array.from({ length: 32 }, (_none, step) => 0.95 ** step);
/** Smaller type than this breaks a long word rather than shrinking further for it. */
const smallestForWords = 0.6;

/** Sizes are rounded, so one pixel says nothing. */
const overflows = ({ scrollHeight, clientHeight, scrollWidth, clientWidth }: HTMLElement) =>
  scrollHeight > clientHeight + 1 || scrollWidth > clientWidth + 1;

/**
 * A ref that shrinks an element's type until its lines fit into its box, whatever changes: the content, the box, the
 * fonts or the pictures. It sets the scale as "--fit", which style sheets multiply font sizes by. The box must not
 * depend on the type, and what changes with it must not have a transition, or the measures would be those of before.
 */
export function fitType(element: HTMLElement | null, isTooLarge = overflows): (() => void) | undefined {
  if (!element) return undefined;

  function apply(scale: number): void {
    element?.style.setProperty('--fit', scale.toFixed(3));
    element?.style.setProperty('overflow-wrap', scale < smallestForWords ? 'anywhere' : 'normal');
  }
  function fit(): void {
    let [largest, smallest] = [0, scales.length - 1];
    while (element && largest < smallest) {
      const middle = (largest + smallest) >> 1;
      apply(scales[middle] as number);
      if (isTooLarge(element)) largest = middle + 1;
      else smallest = middle;
    }
    apply(scales[largest] as number);
    // Its own changes.
    contents.takeRecords();
  }

  // Both observers call back before the browser paints, so no other size is ever seen.
  const contents = new MutationObserver(fit);
  contents.observe(element, { subtree: true, childList: true, characterData: true, attributes: true });
  const box = new ResizeObserver(fit);
  box.observe(element);
  element.addEventListener('load', fit, true);
  document.fonts?.addEventListener('loadingdone', fit);
  return () => {
    contents.disconnect();
    box.disconnect();
    element.removeEventListener('load', fit, true);
    document.fonts?.removeEventListener('loadingdone', fit);
    // React may keep the element for another arrangement, in which its parent is fitted instead.
    for (const name of ['--fit', 'overflow-wrap']) element.style.removeProperty(name);
  };
}
