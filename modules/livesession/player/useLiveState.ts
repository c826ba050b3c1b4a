import { useEffect, useState } from 'react';
import { realtimeActions } from '#app/core/realtimeService.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import { reconnectEvent, useBodyEvent } from '../data/hubEvents.ts';
import type { LiveSource } from '../data/liveDatasource.ts';
import type { LiveSessionState } from '../shared/liveRecords.ts';
import { useWakeUp } from '../shared/useWakeUp.ts';

const logger = getLogger('LiveSession');

/** Joins the live on the hub and returns its last state, which is asked for again whenever one may have been missed. */
export function useLiveState({ eventid, livesessionid }: LiveSource): LiveSessionState | undefined {
  const { joinLive, leaveLive, checkLiveState } = useBoundActions(realtimeActions);
  const [state, setState] = useState<LiveSessionState>();

  useBodyEvent(`velmar.livesession.${livesessionid}`, (message: LiveSessionState) => {
    logger.debug('received live session data', message);
    setState(message);
  });
  useEffect(() => {
    joinLive(livesessionid);
    return () => leaveLive(livesessionid);
  }, [joinLive, leaveLive, livesessionid]);

  function check(): void {
    logger.debug('reconnect to live');
    checkLiveState(eventid, livesessionid);
  }
  useWakeUp(check);
  useBodyEvent(reconnectEvent, () => {
    // The hub forgets its rooms when a socket disconnects.
    joinLive(livesessionid);
    check();
  });
  return state;
}
