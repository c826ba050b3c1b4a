import { useEffect, useEffectEvent } from 'react';

/** Calls `onTick` every `delay` milliseconds, or never without a delay. A new delay restarts the timer. */
export function useRepeatingTimer(delay: number | undefined, onTick: () => void): void {
  const tick = useEffectEvent(onTick);
  useEffect(() => {
    if (!delay) return undefined;
    const timer = setInterval(() => tick(), delay);
    return () => clearInterval(timer);
  }, [delay]);
}
