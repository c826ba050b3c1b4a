import { isHorizontal } from './swipeRules.ts';

export type GestureEvent = TouchEvent | PointerEvent;

export interface SwipeListener {
  onTouchStart(event: GestureEvent): void;
  onTouchEnd(event: GestureEvent): void;
  /**
   * Called at most once per frame, with the distance dragged to the left in widths. Returns the part of it that was
   * cut off at a bound, which a move back need not make up for.
   */
  onDrag(distance: number): number;
  onRelease(event: GestureEvent, velocity: number): void;
  /** The system took the touch away, as for an incoming call. */
  onCancel(): void;
}

interface Gesture {
  width: number;
  startX: number;
  startY: number;
  lastX: number;
  velocity: number;
  isSwipe: boolean | undefined;
}

const touchEvents = ['touchstart', 'touchmove', 'touchend', 'touchcancel'] as const;
const pointerEvents = ['pointerdown', 'pointermove', 'pointerup', 'pointercancel'] as const;

const pointOf = (event: GestureEvent) => ('touches' in event ? event.touches[0] : event);

/** Recognises horizontal swipes of a finger on the element. Returns a function that stops listening. */
export function listenToSwipes(element: HTMLElement, listener: SwipeListener): () => void {
  let gesture: Gesture | undefined;
  let frame = 0;

  function start(event: GestureEvent) {
    // A second finger must not restart a swipe, which would then never be released.
    if (gesture?.isSwipe) return;
    listener.onTouchStart(event);
    const { pageX = 0, pageY = 0 } = pointOf(event) ?? {};
    const { width } = element.getBoundingClientRect();
    gesture = { width, startX: pageX, startY: pageY, lastX: pageX, velocity: 0, isSwipe: undefined };
  }

  function move(event: GestureEvent) {
    const current = gesture;
    const point = pointOf(event);
    if (!current || !point) return start(event);
    const { pageX, pageY } = point;
    if (current.isSwipe === undefined) {
      current.isSwipe =
        !event.defaultPrevented && isHorizontal(pageX - current.startX, pageY - current.startY);
      if (!current.isSwipe) return;
      // A finger may lift before the next frame. At a higher speed, a tap that slips would turn the page.
      current.velocity = (pageX - current.startX) / 4;
      current.startX = pageX;
      current.lastX = pageX;
      if ('pointerId' in event) element.setPointerCapture(event.pointerId);
    }
    if (!current.isSwipe) return;
    if (event.cancelable) event.preventDefault();
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(() => {
      current.velocity = (current.velocity + pageX - current.lastX) / 2;
      current.lastX = pageX;
      current.startX -= listener.onDrag((current.startX - pageX) / current.width) * current.width;
    });
  }

  /** The browser releases the pointer capture by itself. */
  function finish(): Gesture | undefined {
    cancelAnimationFrame(frame);
    const finished = gesture;
    gesture = undefined;
    return finished?.isSwipe ? finished : undefined;
  }

  function end(event: GestureEvent) {
    const swipe = finish();
    listener.onTouchEnd(event);
    if (swipe) listener.onRelease(event, swipe.velocity);
  }

  function cancel() {
    if (finish()) listener.onCancel();
  }

  const handlers = [start, move, end, cancel];
  const removals = ('ontouchstart' in element ? touchEvents : pointerEvents).map((type, index) => {
    const handle = (event: GestureEvent) => {
      if (!('pointerType' in event) || event.pointerType === 'touch') handlers[index]?.(event);
    };
    // Not passive, or the page would scroll along with the swipe.
    element.addEventListener(type, handle, { passive: false });
    return () => element.removeEventListener(type, handle);
  });
  return () => {
    finish();
    for (const remove of removals) remove();
  };
}
