import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import { onOnline } from '#app/platform/network.ts';
import { reconnectEvent, useBodyEvent } from '../shared/hubEvents.ts';
import { useWakeUp } from '../shared/useWakeUp.ts';

const retryInterval = 10_000;

export interface Reloadable<T> {
  value: T | undefined;
  /** Why the last load failed, unless one has succeeded since. It stays set while the next one runs. */
  failure: unknown;
  /** Never rejects, and resolves with nothing after a failure. */
  reload(): Promise<T | undefined>;
}

/**
 * Loads on mount and on `reload`, and keeps the newest response. While the latest load has not succeeded, a slow
 * timer, the network's return, a reconnection and a return to the page load again. Unlike with `useAsync`, an earlier
 * response that comes late still counts, so that retries don't starve a slow network.
 */
export function useReloadable<T>(load: () => Promise<T>): Reloadable<T> {
  const [loaded, setLoaded] = useState<{ number: number; value: T }>();
  const [requested, setRequested] = useState(0);
  const [failed, setFailed] = useState<{ number: number; error: unknown }>();
  const count = useRef(0);

  function reload(): Promise<T | undefined> {
    const number = ++count.current;
    setRequested(number);
    return load().then(
      (value) => {
        setLoaded((known) => (known && known.number > number ? known : { number, value }));
        return value;
      },
      (error) => {
        getLogger('LiveSession').error('cannot load the live session', error);
        setFailed({ number, error });
        return undefined;
      },
    );
  }
  const isOutdated = loaded?.number !== requested;
  const catchUp = () => isOutdated && reload();
  useBodyEvent(reconnectEvent, catchUp);
  useWakeUp(catchUp);

  const start = useEffectEvent(reload);
  useEffect(() => void start(), []);
  useEffect(() => {
    if (!isOutdated) return undefined;
    const timer = setInterval(() => start(), retryInterval);
    const stopWatching = onOnline(() => start());
    return () => {
      clearInterval(timer);
      stopWatching();
    };
  }, [isOutdated]);

  const failure = failed && failed.number > (loaded?.number ?? 0) ? failed.error : undefined;
  return { value: loaded?.value, failure, reload };
}
