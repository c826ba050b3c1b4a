import { useState } from 'react';
import { MessageWall, type MessageWallProps } from './MessageWall.tsx';
import { useRepeatingTimer } from './useRepeatingTimer.ts';
import { feedWindow, moveWindow, openWindow } from './wallMessages.ts';

export interface CycleMessageWallProps extends MessageWallProps {
  /** The size of the window. */
  bufferSize: number;
  /** Without it the wall gets all messages and doesn't cycle. */
  cycleDelay?: number | undefined;
}

/** Gives the wall a window of the messages, which moves on by one at a fixed pace. */
export function CycleMessageWall({ bufferSize, cycleDelay, ...wall }: CycleMessageWallProps) {
  const [view, setView] = useState(() => openWindow(wall.messages, bufferSize));
  if (view.messages !== wall.messages) setView(feedWindow(view, wall, bufferSize));
  useRepeatingTimer(cycleDelay, () => setView((before) => moveWindow(before, bufferSize)));
  return <MessageWall {...wall} messages={cycleDelay ? view.selection : wall.messages} />;
}
