import { useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { getLogger } from '#app/helpers/logging.ts';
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
  usePolling(refreshDelay, async () => {
    try {
      const response = await datasource();
      setPolled((before) => applyPoll(before?.messages ?? [], response, size));
    } catch (error) {
      getLogger('UI').error('error getting messages', error);
    }
  });
  return polled ? (
    <CycleMessageWall {...wall} {...polled} />
  ) : (
    <Loader className={`messagewall ${wall.className}`} />
  );
}
