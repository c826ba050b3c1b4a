import { type RefObject, useEffect } from 'react';
import { flushSync } from 'react-dom';

const clickable =
  'button, a, label, [role="radio"], input[type="checkbox"], input[type="radio"], input[inputmode="none"]';
const layerOf = (element: Element) => element.closest('.popover-wrapper');

/**
 * Makes a field lose the focus at the click on another control, instead of at the press. Its error appears or
 * vanishes at that moment, which would move the control from under the pointer and lose the click.
 */
export function useBlurOnClick(form: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    /** The control that the event is on, if it takes the focus from one of the form's fields. */
    function nextControl({ target }: Event): HTMLElement | undefined {
      const field = document.activeElement?.closest('.entityfield');
      const control = target instanceof Element && target.closest<HTMLElement>(clickable);
      if (!field || !control || !form.current?.contains(field)) return undefined;
      return field.contains(control) || layerOf(control) !== layerOf(field) ? undefined : control;
    }

    function keepFocus(event: Event) {
      if (nextControl(event)) event.preventDefault();
    }

    function moveFocus(event: Event) {
      const control = nextControl(event);
      if (!control) return;
      // Rendered at once, so that the control's handler sees the field's last value.
      flushSync(() => (document.activeElement as HTMLElement).blur());
      control.focus({ preventScroll: true });
    }

    document.addEventListener('mousedown', keepFocus, true);
    document.addEventListener('click', moveFocus, true);
    return () => {
      document.removeEventListener('mousedown', keepFocus, true);
      document.removeEventListener('click', moveFocus, true);
    };
  }, [form]);
}
