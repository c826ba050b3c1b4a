import { useEffect, useEffectEvent, useRef } from 'react';
import { useRepeatingTimer } from './useRepeatingTimer.ts';

/**
 * Polls at once, then every `delay` milliseconds. A tick is skipped while a poll runs, so responses arrive in order
 * and a slow server gets no pile of requests. `poll` handles its own failures.
 */
export function usePolling(delay: number, poll: () => Promise<void>): void {
  const isRunning = useRef(false);
  const run = () => {
    if (isRunning.current) return;
    isRunning.current = true;
    poll().finally(() => {
      isRunning.current = false;
    });
  };
  const runFirst = useEffectEvent(run);
  useEffect(() => runFirst(), []);
  useRepeatingTimer(delay, run);
}
