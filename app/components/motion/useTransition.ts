import { createContext, useContext, useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';

/** How an element comes and goes: it starts from a first look, moves to a last one, and is then left alone. */

export interface TransitionOptions {
  /** Whether the element is there; inside a group, the group tells. */
  in?: boolean | undefined;
  /** Whether it also moves when it is there from the start. */
  appear?: boolean | undefined;
  enter?: boolean | undefined;
  exit?: boolean | undefined;
  /** How long it moves, in milliseconds. */
  timeout?: number | { enter?: number; exit?: number } | undefined;
  onEntered?: (() => void) | undefined;
  onExited?: (() => void) | undefined;
}

type TransitionPhase = 'entering' | 'entered' | 'exiting' | 'exited';

export interface TransitionStage {
  phase: TransitionPhase;
  /** False while the element still has its first look, from which the browser then moves it. */
  moving: boolean;
  appearing: boolean;
}

/** What a group tells the transition of one of its children. */
export const Presence = createContext<{ present: boolean; fromStart: boolean; onGone(): void } | null>(null);

function start(shown: boolean, animated: boolean, appearing = false): TransitionStage {
  const phase = shown ? (animated ? 'entering' : 'entered') : animated ? 'exiting' : 'exited';
  return { phase, moving: false, appearing };
}

function prefersReducedMotion(): boolean {
  return typeof matchMedia === 'function' && matchMedia('(prefers-reduced-motion: reduce)').matches;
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

  const tellGone = useEffectEvent(() => presence?.onGone());
  const tellEnd = useEffectEvent(() => (shown ? options.onEntered?.() : options.onExited?.()));

  const { phase, moving } = state;
  const duration = typeof timeout === 'number' ? timeout : ((shown ? timeout.enter : timeout.exit) ?? 0);
  useLayoutEffect(() => {
    if (phase === 'exited') tellGone();
  }, [phase]);
  useEffect(() => {
    if (phase === 'entered' || phase === 'exited') return undefined;
    const proceed = (change: Partial<TransitionStage>) =>
      setState((current) => (current.phase === phase ? { ...current, ...change } : current));
    if (!moving) {
      // The browser must have seen the first look, or it jumps to the last one.
      void document.body.offsetHeight;
      proceed({ moving: true });
      return undefined;
    }
    const timer = setTimeout(
      () => {
        proceed({ phase: phase === 'entering' ? 'entered' : 'exited', moving: false });
        tellEnd();
        // In the same turn: drawn once more without its last look, the element would flash.
        if (phase === 'exiting') tellGone();
      },
      prefersReducedMotion() ? 0 : duration,
    );
    return () => clearTimeout(timer);
  }, [phase, moving, duration]);

  return state;
}
