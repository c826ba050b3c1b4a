/** Milliseconds in which the second click of a double click can follow, however a system is set. */
const doubleClick = 900;

/** The same for a double tap, and how many pixels may be between its taps. */
const doubleTap = { delay: 500, distance: 30 };

let changedAt = Number.NEGATIVE_INFINITY;
let acceptedAt = Number.NEGATIVE_INFINITY;
/** Ignored or not: impatient people tap more than twice. */
let lastClick = { at: Number.NEGATIVE_INFINITY, x: 0, y: 0 };

/** Phones count each tap as a first click, so only its time and place tell the second one of a double tap. */
function isSecondTap(click: MouseEvent, now: number): boolean {
  // Browsers in which a click has no pointer type are mostly those of phones.
  const { pointerType = 'touch' } = click as Partial<PointerEvent>;
  return (
    click.detail > 0 &&
    pointerType === 'touch' &&
    now - lastClick.at < doubleTap.delay &&
    Math.hypot(click.clientX - lastClick.x, click.clientY - lastClick.y) < doubleTap.distance
  );
}

function watch(click: MouseEvent): void {
  // When it was made: a busy phone may handle it much later.
  const now = click.timeStamp;
  const isRecent = changedAt >= acceptedAt && now - changedAt < doubleClick;
  if (isRecent && (click.detail > 1 || isSecondTap(click, now))) {
    click.preventDefault();
    click.stopImmediatePropagation();
  } else {
    acceptedAt = now;
  }
  lastClick = { at: now, x: click.clientX, y: click.clientY };
}

globalThis.window?.addEventListener('click', watch, true);

/**
 * Call it once another step, page or modal has replaced what was under the pointer: the second click of a double
 * click was meant for what is gone. Later clicks and the keyboard are unaffected.
 */
export function ignoreSecondClick(): void {
  changedAt = performance.now();
}
