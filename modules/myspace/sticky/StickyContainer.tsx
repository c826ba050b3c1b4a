/*
 * Renders a scrolling div and tells the `Sticky` elements inside it when they may have to move.
 * They find it through the context and subscribe in an effect. Scroll, touch and resize events
 * then schedule one frame, in which the container is measured once and the same notification goes
 * to every subscriber.
 */
import { createContext, type HTMLAttributes, type RefObject, useEffect, useRef, useState } from 'react';

export interface StickyNotification {
  /** The container's edges in the window. */
  distanceFromTop: number;
  distanceFromBottom: number;
  /** The container, or the body for an event of the window. */
  eventSource: HTMLElement;
}

type Handler = (notification: StickyNotification) => void;

export interface StickyContainerValue {
  subscribe(handler: Handler): void;
  unsubscribe(handler: Handler): void;
  getParent(): HTMLElement | null;
}

export const StickyContainerContext = createContext<StickyContainerValue | null>(null);

const containerEvents = ['scroll', 'touchstart', 'touchmove', 'touchend'];
const windowEvents = [...containerEvents, 'resize', 'pageshow', 'load'];

export interface StickyContainerProps extends HTMLAttributes<HTMLDivElement> {
  ref?: RefObject<HTMLDivElement | null>;
}

/** The scrolling element around a `Sticky`. Notifies its subscribers at most once per frame. */
export function StickyContainer({ ref, ...attributes }: StickyContainerProps) {
  const ownRef = useRef<HTMLDivElement>(null);
  const element = ref ?? ownRef;
  // Handlers and context value live in state so that their identity never changes. A new value at
  // each render would make every `Sticky` unsubscribe and subscribe again.
  const [handlers] = useState(() => new Set<Handler>());
  const [value] = useState<StickyContainerValue>(() => ({
    subscribe: (handler) => handlers.add(handler),
    unsubscribe: (handler) => handlers.delete(handler),
    getParent: () => element.current,
  }));

  useEffect(() => {
    const container = element.current;
    if (!container) return undefined;
    let frame = 0;
    // Doubles as the sign that a frame is pending: it is set from the first event until that frame
    // runs.
    let eventSource: HTMLElement | undefined;
    const notify = () => {
      const { top, bottom } = container.getBoundingClientRect();
      const notification = {
        distanceFromTop: top,
        distanceFromBottom: bottom,
        eventSource: eventSource ?? container,
      };
      // Cleared before the handlers run, so the next event schedules a frame again even if one of
      // them throws.
      eventSource = undefined;
      for (const handler of handlers) handler(notification);
    };
    const schedule = ({ currentTarget }: Event) => {
      if (!eventSource) frame = requestAnimationFrame(notify);
      // The container wins: a scroll in the same frame as a resize must not be lost.
      if (eventSource !== container) eventSource = currentTarget === container ? container : document.body;
    };
    const listening = new AbortController();
    const options = { passive: true, signal: listening.signal };
    for (const type of containerEvents) container.addEventListener(type, schedule, options);
    for (const type of windowEvents) window.addEventListener(type, schedule, options);
    // Aborting removes the listeners of both loops at once. A frame still pending must go too, or
    // it would notify after the unmount.
    return () => {
      listening.abort();
      cancelAnimationFrame(frame);
    };
  }, [element, handlers]);

  return (
    <StickyContainerContext value={value}>
      <div {...attributes} ref={element} />
    </StickyContainerContext>
  );
}
