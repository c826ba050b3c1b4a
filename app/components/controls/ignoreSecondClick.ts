/** Milliseconds in which the second click of a double click can follow, however a system is set. */
const doubleClick = 900;

/** The same for a double tap. Phones count each tap as a first click, so only its time tells it apart. */
const doubleTap = 350;

let changedAt = 0;

function ignore(event: MouseEvent): void {
  const elapsed = performance.now() - changedAt;
  // Browsers in which a click has no pointer type are mostly those of phones.
  const { pointerType = 'touch' } = event as Partial<PointerEvent>;
  const isSecondTap = event.detail > 0 && pointerType === 'touch' && elapsed < doubleTap;
  if (isSecondTap || (event.detail > 1 && elapsed < doubleClick)) {
    event.preventDefault();
    event.stopImmediatePropagation();
  } else {
    window.removeEventListener('click', ignore, true);
  }
}

/**
 * Call it once another step, page or modal has replaced what was under the pointer: the second click of a double
 * click was meant for what is gone. Later clicks and the keyboard are unaffected.
 */
export function ignoreSecondClick(): void {
  changedAt = performance.now();
  window.addEventListener('click', ignore, true);
}
