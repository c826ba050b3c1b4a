/** Milliseconds in which the second click of a double click can follow, however a system is set. */
const doubleClick = 900;

/** The same for a double tap. */
const doubleTap = 500;

/** How many pixels may be between two presses on the same spot. */
const sameSpot = 30;

type Click = Pick<MouseEvent, 'timeStamp' | 'clientX' | 'clientY' | 'detail'>;

/** Whether the same spot was pressed again within that many milliseconds. The keyboard presses no spot. */
export const isRepeatedPress = (first: Click | undefined, second: Click, milliseconds: number): boolean =>
  first !== undefined &&
  second.detail > 0 &&
  second.timeStamp - first.timeStamp < milliseconds &&
  Math.hypot(second.clientX - first.clientX, second.clientY - first.clientY) < sameSpot;

let changedAt = Number.NEGATIVE_INFINITY;
let acceptedAt = Number.NEGATIVE_INFINITY;
/** Returns whether another element is now at the position of the last accepted click. */
let isReplaced = () => false;
/** Ignored or not: impatient people tap more than twice. */
let lastClick: Click | undefined;

/** Phones count each tap as a first click, so only its time and place tell the second one of a double tap. */
function isSecondTap(click: MouseEvent): boolean {
  // Browsers in which a click has no pointer type are mostly those of phones.
  const { pointerType = 'touch' } = click as Partial<PointerEvent>;
  return pointerType === 'touch' && isRepeatedPress(lastClick, click, doubleTap);
}

/** When an item is removed from a list, the buttons of the next item move under the pointer. */
function watchControl({ target, clientX, clientY }: MouseEvent): () => boolean {
  const control = target instanceof Element ? target.closest('button, a, [role=button]') : null;
  return () => {
    const shown = document.elementFromPoint?.(clientX, clientY);
    return Boolean(control && shown && !control.contains(shown));
  };
}

function watch(click: MouseEvent): void {
  // When it was made: a busy phone may handle it much later.
  const now = click.timeStamp;
  const isRepeated = click.detail > 1 || isSecondTap(click);
  const isRecent = changedAt >= acceptedAt && now - changedAt < doubleClick;
  if (isRepeated && (isRecent || isReplaced())) {
    click.preventDefault();
    click.stopImmediatePropagation();
  } else {
    acceptedAt = now;
    isReplaced = watchControl(click);
  }
  lastClick = click;
}

globalThis.window?.addEventListener('click', watch, true);

/**
 * Call it once another step, page or modal has replaced what was under the pointer: the second click of a double
 * click was meant for what is gone. Later clicks and the keyboard are unaffected. Lists whose items leave or move need no
 * call, unless the next item takes over the button itself.
 */
export function ignoreSecondClick(): void {
  changedAt = performance.now();
}
