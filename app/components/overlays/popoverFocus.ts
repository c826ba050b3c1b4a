/** The keyboard's place while a popover is open: inside, round and round, and back where it came from. */

const focusable = [
  'a[href]',
  'button:not(:disabled)',
  'input:not(:disabled, [type="hidden"])',
  'select:not(:disabled)',
  'textarea:not(:disabled)',
  'iframe',
  '[contenteditable="true"]',
  '[tabindex]:not([tabindex="-1"])',
].join();

function isShown(element: HTMLElement): boolean {
  return element.getClientRects().length > 0 && getComputedStyle(element).visibility !== 'hidden';
}

/** Takes the Tab key over where it would lead out of the box. */
export function keepFocusInside(box: HTMLElement, event: KeyboardEvent): void {
  const places = [...box.querySelectorAll<HTMLElement>(focusable)].filter(isShown);
  const [first, last] = [places[0] ?? box, places.at(-1) ?? box];
  const current = document.activeElement;
  const isInside = box.contains(current) && current !== box;
  const edge = event.shiftKey ? first : last;
  if (isInside && current !== edge) return;
  if (current === box && !event.shiftKey && places.length > 0) return;
  event.preventDefault();
  (event.shiftKey ? last : first).focus();
}

/**
 * Gives the focus to the box, unless its content has taken it already. The result gives it back to the opener,
 * unless the person has moved on by then.
 */
export function moveFocusInto(box: HTMLElement, opener: Element | null): () => void {
  if (!box.contains(document.activeElement)) box.focus({ preventScroll: true });
  return () => {
    const current = document.activeElement;
    const isFree = !current || current === document.body || box.contains(current);
    if (isFree && opener instanceof HTMLElement && opener.isConnected) opener.focus({ preventScroll: true });
  };
}

let lastLabel = 0;

/** Tells a screen reader what opened: by the heading inside, else by what it hangs from. */
export function nameDialog(box: HTMLElement, target: Element | null, isModal: boolean): void {
  const heading = box.querySelector('h1, h2, h3, h4, h5, h6');
  const name = target?.getAttribute('aria-label') ?? target?.textContent?.trim();
  if (heading) {
    if (!heading.id) {
      lastLabel += 1;
      heading.id = `popover-title-${lastLabel}`;
    }
    box.setAttribute('aria-labelledby', heading.id);
  } else if (name) {
    box.setAttribute('aria-label', name);
  } else {
    return;
  }
  box.setAttribute('role', 'dialog');
  if (isModal) box.setAttribute('aria-modal', 'true');
}
