/*
 * Stacks the entries of one wall column and reports those that no longer fit. Items measure
 * themselves and call setHeight, the heights give the offsets, and the offsets place the items.
 * After each render an effect passes the keys of entries that end below the column to onNoRoom,
 * whose owner has to remove them.
 */
import { memo, type ReactNode, useCallback, useEffect, useState } from 'react';
import { MessageTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import type { EventMessage } from '#app/types/records.ts';
import { MessageWallItem } from './MessageWallItem.tsx';
import { stackOffsets, type WallEntry } from './wallColumns.ts';

interface MessageWallColumnProps {
  entries: readonly WallEntry[];
  left: number;
  width: number;
  height: number;
  spacebetweenitems: number;
  renderMessage(message: EventMessage): ReactNode;
  /** Receives the keys of the entries that the newer ones have pushed over the column's end. */
  onNoRoom(keys: string[]): void;
}

/**
 * memo takes effect because the wall hands over the same entries array for a column that did not
 * change.
 */
export const MessageWallColumn = memo((props: MessageWallColumnProps) => {
  const { entries, left, width, height, spacebetweenitems, renderMessage, onNoRoom } = props;
  const [heights, setHeights] = useState<Record<string, number>>({});
  // The old height is dropped first, so a call without a height, or with 0, forgets the entry.
  // Items make such a call when they leave.
  const setHeight = useCallback(
    (key: string, measured?: number) =>
      setHeights(({ [key]: _old, ...others }) => (measured ? { ...others, [key]: measured } : others)),
    [],
  );
  const offsets = stackOffsets(
    entries.map(({ key }) => heights[key]),
    spacebetweenitems,
  );
  // Take a column 700 high, a space of 20, a top entry of 300 and one of 400 below it: the lower
  // one starts at 320 and ends at 720, so it is reported. An offset of 0 or undefined is falsy,
  // which spares the top entry and those not yet measured.
  useEffect(() => {
    // The top entry has no other place to go: its type is fitted to the column.
    const pushedOut = entries.filter(
      ({ key }, index) => offsets[index] && offsets[index] + (heights[key] ?? 0) > height,
    );
    // removeEntries builds a new wall even for an empty list of keys, so calling it without need
    // would render the wall for nothing.
    if (pushedOut.length > 0) onNoRoom(pushedOut.map(({ key }) => key));
  });
  return (
    <div className="messagewall-column" style={{ left, width }}>
      <TransitionGroup className="messagewall-columnitems">
        {entries.map((entry, index) => (
          <MessageTransition key={entry.key}>
            <MessageWallItem entry={entry} offset={offsets[index]} onMeasured={setHeight}>
              {renderMessage(entry.message)}
            </MessageWallItem>
          </MessageTransition>
        ))}
      </TransitionGroup>
    </div>
  );
});
