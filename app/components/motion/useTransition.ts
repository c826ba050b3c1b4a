import { createContext, useContext, useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import { prefersReducedMotion } from './prefersReducedMotion.ts';

/** Enter and exit state machine: an element gets its start style, animates to its end style, then loses both. */

export interface TransitionOptions {
  /** Whether the element is shown; inside a TransitionGroup, the group decides. */
  in?: boolean | undefined;
  /** Whether to animate on first mount too. */
  appear?: boolean | undefined;
  enter?: boolean | undefined;
  exit?: boolean | undefined;
  /** Duration in milliseconds. */
  timeout?: number | { enter?: number; exit?: number } | undefined;
  onEntered?: (() => void) | undefined;
  onExited?: (() => void) | undefined;
}

type TransitionPhase = 'entering' | 'entered' | 'exiting' | 'exited';

export interface TransitionStage {
  phase: TransitionPhase;
  /** False while the element still has its start style. */
  moving: boolean;
  appearing: boolean;
}

/** Passed by a TransitionGroup to each child's transition. */
export const Presence = createContext<{ present: boolean; fromStart: boolean; onGone(): void } | null>(null);

function start(shown: boolean, animated: boolean, appearing = false): TransitionStage {
  const phase = shown ? (animated ? 'entering' : 'entered') : animated ? 'exiting' : 'exited';
  return { phase, moving: false, appearing };
}

export function useTransition(options: TransitionOptions): TransitionStage {
  const { in: given = true, appear = false, enter = true, exit = true, timeout = 0 } = options;
  const presence = useContext(Presence);
  const shown = presence?.present ?? given;
  const [state, setState] = useState(() => {
    const appearing = !presence || presence.fromStart;
    return { shown, ...start(shown, shown && (appearing ? appear : enter), appearing) };
  });
  if (state.shown !== shown) {
    setState({ shown, ...start(shown, shown ? enter : exit) });
  }

  const notifyRemoved = useEffectEvent(() => presence?.onGone());
  const notifyEnd = useEffectEvent(() => (shown ? options.onEntered?.() : options.onExited?.()));

  const { phase, moving } = state;
  const duration = typeof timeout === 'number' ? timeout : ((shown ? timeout.enter : timeout.exit) ?? 0);
  useLayoutEffect(() => {
    if (phase === 'exited') notifyRemoved();
  }, [phase]);
  useEffect(() => {
    if (phase === 'entered' || phase === 'exited') return undefined;
    const proceed = (change: Partial<TransitionStage>) =>
      setState((current) => (current.phase === phase ? { ...current, ...change } : current));
    if (!moving) {
      // Force a reflow so that the start style applies; otherwise the browser jumps to the end style.
      void document.body.offsetHeight;
      proceed({ moving: true });
      return undefined;
    }
    const timer = setTimeout(
      () => {
        proceed({ phase: phase === 'entering' ? 'entered' : 'exited', moving: false });
        notifyEnd();
        // Remove it in the same tick: one more render without its end style would make the element flash.
        if (phase === 'exiting') notifyRemoved();
      },
      prefersReducedMotion() ? 0 : duration,
    );
    return () => clearTimeout(timer);
  }, [phase, moving, duration]);

  return state;
}
