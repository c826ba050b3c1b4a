import { useEffect, useRef } from 'react';
import { realtimeActions } from '#app/core/realtimeService.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import { reconnectEvent, useBodyEvent } from './hubEvents.ts';
import type { LiveSessionState } from './liveRecords.ts';
import { useWakeUp } from './useWakeUp.ts';

const logger = getLogger('LiveSession');

/** The lives on the screen, one for each page that shows it: a page may leave after the next one has joined. */
const shownLives: string[] = [];

/** Joins the live on the hub and passes its states on. One is asked for whenever it may have been missed. */
export function useLiveStates(
  eventid: string,
  livesessionid: string,
  onState: (state: LiveSessionState) => void,
): void {
  const { joinLive, leaveLive, checkLiveState } = useBoundActions(realtimeActions);
  const isLiveActive = useRef<boolean>(undefined);

  useBodyEvent(`velmar.livesession.${livesessionid}`, (message: LiveSessionState) => {
    logger.debug('received live session data', message);
    // A state may say nothing of the live itself, which then goes on as it was.
    isLiveActive.current = message.detail?.isLiveActive ?? isLiveActive.current;
    onState({ ...message, detail: { ...message.detail, isLiveActive: isLiveActive.current } });
  });
  useEffect(() => {
    shownLives.push(livesessionid);
    joinLive(livesessionid);
    return () => {
      shownLives.splice(shownLives.indexOf(livesessionid), 1);
      if (!shownLives.includes(livesessionid)) leaveLive(livesessionid);
    };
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
}
