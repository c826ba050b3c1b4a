import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { AsyncState } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { onOnline } from '#app/platform/network.ts';
import { useRepeatingTimer } from './useRepeatingTimer.ts';

/**
 * Polls at once, then every `delay` milliseconds. A tick is skipped while a poll runs, so responses arrive in order
 * and a slow server gets no pile of requests. After a failure, the network's return polls too.
 */
export function usePolling(
  delay: number,
  poll: () => Promise<void>,
): Pick<AsyncState<unknown>, 'status' | 'retry'> {
  const running = useRef<Promise<void>>(undefined);
  const [hasFailed, setFailed] = useState(false);
  function run(): void {
    running.current ??= poll()
      .then(
        () => setFailed(false),
        (error) => {
          getLogger('UI').error('error getting messages', error);
          setFailed(true);
        },
      )
      .finally(() => {
        running.current = undefined;
      });
  }
  const runNow = useEffectEvent(run);
  useEffect(() => runNow(), []);
  useEffect(() => (hasFailed ? onOnline(() => runNow()) : undefined), [hasFailed]);
  useRepeatingTimer(delay, run);
  return { status: hasFailed ? 'error' : 'loading', retry: run };
}
