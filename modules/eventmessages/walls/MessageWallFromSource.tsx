import { useState } from 'react';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { CycleMessageWall, type CycleMessageWallProps } from './CycleMessageWall.tsx';
import { usePolling } from './usePolling.ts';
import { applyPoll, type Messages, type PolledMessages } from './wallMessages.ts';

interface MessageWallFromSourceProps extends Omit<CycleMessageWallProps, keyof PolledMessages> {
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
  const polling = usePolling(refreshDelay, async () => {
    const response = await datasource();
    setPolled((before) => applyPoll(before?.messages ?? [], response, size));
  });
  return polled ? (
    <CycleMessageWall {...wall} {...polled} />
  ) : (
    <div className={`messagewall ${wall.className}`}>
      <LoadingState {...polling} />
    </div>
  );
}
