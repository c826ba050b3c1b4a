/** Milliseconds in which the second tap of a double tap can follow. */
const doubleTap = 300;

/** How many pixels may be between two presses on the same spot. */
const sameSpot = 30;

type Click = Pick<MouseEvent, 'timeStamp' | 'clientX' | 'clientY' | 'detail'>;

/** Whether the same spot was pressed again within that many milliseconds. The keyboard presses no spot. */
export const isRepeatedPress = (first: Click | undefined, second: Click, milliseconds: number): boolean =>
  first !== undefined &&
  second.detail > 0 &&
  // When they were made: a busy phone may handle them much later.
  second.timeStamp - first.timeStamp < milliseconds &&
  Math.hypot(second.clientX - first.clientX, second.clientY - first.clientY) < sameSpot;

let lastClick: Click | undefined;
/** The first of several quick presses. */
let first: Pick<MouseEvent, 'clientX' | 'clientY'> | undefined;
/** What it has hit. Undefined once that has another meaning. */
let pressed: EventTarget | null | undefined;

function controlAt(target: EventTarget | null): EventTarget | null {
  const control = target instanceof Element && target.closest('a, button, label, [role=option], [role=link]');
  // The browser makes a second click on the control of a label.
  if (control instanceof HTMLLabelElement) return control.control ?? control;
  return control || target;
}

/**
 * Browsers count the clicks of a mouse, in the time that its user has set. Some count taps too, but slower ones as well,
 * which are meant. Where clicks have no pointer type, they are mostly taps.
 */
function isRepeated(click: MouseEvent): boolean {
  const { pointerType = 'touch' } = click as Partial<PointerEvent>;
  return pointerType === 'touch' ? isRepeatedPress(lastClick, click, doubleTap) : click.detail > 1;
}

/** Whether something else is now where the first press was: the next item, another page, or what a dialog had covered. */
const isReplaced = () =>
  !first || !pressed || controlAt(document.elementFromPoint?.(first.clientX, first.clientY)) !== pressed;

/** A quick second press is meant for what the first one has hit. On anything that has replaced it, it is a mishap. */
function watch(click: MouseEvent): void {
  const control = controlAt(click.target);
  if (isRepeated(click) && control !== pressed && isReplaced()) {
    click.preventDefault();
    click.stopImmediatePropagation();
  } else {
    first = click;
    pressed = control;
  }
  lastClick = click;
}

globalThis.window?.addEventListener('click', watch, true);

/**
 * Call it when a control has got another meaning in its place, such as the "Next" of a wizard's next page: the second
 * click of a double click was not meant for that. Where other elements appear, no call is needed.
 */
export function ignoreSecondClick(): void {
  pressed = undefined;
}
