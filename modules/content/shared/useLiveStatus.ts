/*
 * Fetches the status of a live session and keeps it current while the calling component is
 * mounted. `useAsync` supplies both the value and the `retry` function, which serves as the
 * listener for events on `document.body`.
 */
import { useEffect } from 'react';
import { eventFrontApi } from '#app/data/endpoints/eventFrontApi.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';

/** Reads the status again when the live session starts, and after a reconnection, which may have missed that. */
export function useLiveStatus(liveSessionId: string | undefined) {
  // Until these and a session id exist, no request is sent.
  const requestManagers = useAppSelector(({ event }) => event.requestManagers);
  const { value, retry } = useAsync(
    async () =>
      requestManagers && liveSessionId
        ? eventFrontApi.getLiveSessionStatus(requestManagers, liveSessionId)
        : undefined,
    [requestManagers, liveSessionId],
    {
      keepPrevious: true,
      onError: (error) => getLogger('LiveSession').warn('error loading live status', error),
    },
  );
  // The start event's name contains the session id, so a new id must drop the old listeners and
  // add its own.
  useEffect(() => {
    const names = [`velmar.livesession.start.${liveSessionId}`, 'velmar.realtime.reconnect'];
    for (const name of names) document.body.addEventListener(name, retry);
    return () => {
      for (const name of names) document.body.removeEventListener(name, retry);
    };
  }, [liveSessionId, retry]);
  return value;
}
