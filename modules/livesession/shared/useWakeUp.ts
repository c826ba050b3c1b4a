import { useEffect, useEffectEvent } from 'react';
import { debounced } from '#app/helpers/async/rateLimit.ts';

const tickInterval = 1000;
/** A longer pause between two ticks means that the device slept. */
const maxTickGap = 4000;
const burstWait = 200;

/** Calls back, once per burst, when the device has slept or the page is visible again: messages may have been missed. */
export function useWakeUp(onWakeUp: () => void): void {
  const notify = useEffectEvent(onWakeUp);
  useEffect(() => {
    let isMounted = true;
    const trigger = debounced(() => isMounted && notify(), burstWait);
    let lastTick: number | undefined;
    const watchdog = setInterval(() => {
      if (lastTick !== undefined && Date.now() - lastTick > maxTickGap) trigger();
      lastTick = Date.now();
    }, tickInterval);
    const onVisibilityChange = () => document.visibilityState === 'visible' && trigger();
    document.addEventListener('visibilitychange', onVisibilityChange);
    return () => {
      isMounted = false;
      clearInterval(watchdog);
      document.removeEventListener('visibilitychange', onVisibilityChange);
    };
  }, []);
}
