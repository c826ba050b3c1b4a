import { type RefObject, useEffect } from 'react';

const scrollKeys = new Set([' ', 'PageDown', 'PageUp', 'ArrowDown', 'ArrowUp', 'Home', 'End']);

/**
 * Keys scroll the focused element's container, and at start-up nothing has the focus. The page takes it only
 * when such a key is pressed, so that Tab still starts at the skip link and the header.
 */
export function useKeyboardScroll(page: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const focusPage = ({ key, target }: KeyboardEvent) => {
      const element = page.current;
      if (!element || !scrollKeys.has(key)) return;
      if (target !== document.body && target !== element.parentElement) return;
      element.tabIndex = -1;
      element.focus({ preventScroll: true });
    };
    document.addEventListener('keydown', focusPage);
    return () => document.removeEventListener('keydown', focusPage);
  }, [page]);
}
