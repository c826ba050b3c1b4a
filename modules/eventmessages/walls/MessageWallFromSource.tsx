/*
 * Polls a datasource and passes each result to MessageWall, with a loading state in its place
 * until the first poll succeeds.
 */
import { useState } from 'react';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import type { MessageWallProps } from './CycleMessageWall.tsx';
import { MessageWall } from './MessageWall.tsx';
import { usePolling } from './usePolling.ts';
import { type Messages, type PolledMessages, readPoll } from './wallMessages.ts';

interface MessageWallFromSourceProps extends Omit<MessageWallProps, keyof PolledMessages> {
  /** Resolves with at most `size` messages. */
  datasource(): Promise<Messages>;
  size: number;
  refreshDelay: number;
}

/** Feeds the wall from the server. A failed poll changes nothing on screen. */
export function MessageWallFromSource({
  datasource,
  size,
  refreshDelay,
  ...wall
}: MessageWallFromSourceProps) {
  const [polled, setPolled] = useState<PolledMessages>();
  // Errors are left to usePolling, which logs them and sets the status. A rejected datasource
  // never reaches setPolled, so the previous result remains.
  const polling = usePolling(refreshDelay, async () => {
    const response = await datasource();
    setPolled(readPoll(response, size));
  });
  // Once set, polled is not cleared again, so a later failure doesn't replace the wall with the
  // loading state.
  return polled ? (
    <MessageWall {...wall} {...polled} />
  ) : (
    <div className={`messagewall ${wall.className}`}>
      <LoadingState {...polling} />
    </div>
  );
}
