/** Focus management for popovers: initial focus, focus trap, and restoring the focus on close. */

const focusable = [
  'a[href]',
  'button:not(:disabled)',
  'input:not(:disabled, [type="hidden"])',
  'select:not(:disabled)',
  'textarea:not(:disabled)',
  'iframe',
  '[contenteditable="true"]',
  '[tabindex]',
].join();

function isTabStop(element: HTMLElement): boolean {
  if (element.getAttribute('tabindex') === '-1') return false;
  return element.getClientRects().length > 0 && getComputedStyle(element).visibility !== 'hidden';
}

/** Focus trap: wraps Tab and Shift+Tab around at the ends of the box. */
export function trapFocus(box: HTMLElement, event: KeyboardEvent): void {
  const tabStops = [...box.querySelectorAll<HTMLElement>(focusable)].filter(isTabStop);
  const [first, last] = [tabStops[0] ?? box, tabStops.at(-1) ?? box];
  const current = document.activeElement;
  const isInside = box.contains(current) && current !== box;
  const edge = event.shiftKey ? first : last;
  if (isInside && current !== edge) return;
  if (current === box && !event.shiftKey && tabStops.length > 0) return;
  event.preventDefault();
  (event.shiftKey ? last : first).focus();
}

/**
 * Focuses the box unless its content already has the focus. Returns a function that restores the focus to the
 * opener, unless the user has moved it elsewhere.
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

/** Sets the dialog's accessible name from its heading, or else from its anchor. */
export function labelDialog(box: HTMLElement, target: Element | null, isModal: boolean): void {
  const heading = [...box.querySelectorAll('h1, h2, h3, h4, h5, h6')].find(({ textContent }) => textContent);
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
