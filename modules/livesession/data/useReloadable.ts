import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import { reconnectEvent, useBodyEvent } from './hubEvents.ts';
import { useWakeUp } from './useWakeUp.ts';

const retryInterval = 10_000;

/**
 * Loads on mount and on `reload`, and keeps the newest response. While the latest load has not succeeded, a slow
 * timer, a reconnection and a return to the page load again. Unlike with `useAsync`, an earlier response that comes
 * late still counts, so that retries don't starve a slow network.
 */
export function useReloadable<T>(load: () => Promise<T>): [value: T | undefined, reload: () => void] {
  const [loaded, setLoaded] = useState<{ number: number; value: T }>();
  const [requested, setRequested] = useState(0);
  const count = useRef(0);

  function reload(): void {
    const number = ++count.current;
    setRequested(number);
    load().then(
      (value) => setLoaded((known) => (known && known.number > number ? known : { number, value })),
      (error) => getLogger('LiveSession').error('cannot load the live session', error),
    );
  }
  const isOutdated = loaded?.number !== requested;
  const catchUp = () => isOutdated && reload();
  useBodyEvent(reconnectEvent, catchUp);
  useWakeUp(catchUp);

  const start = useEffectEvent(reload);
  useEffect(() => start(), []);
  useEffect(() => {
    if (!isOutdated) return undefined;
    const timer = setInterval(() => start(), retryInterval);
    return () => clearInterval(timer);
  }, [isOutdated]);

  return [loaded?.value, reload];
}
