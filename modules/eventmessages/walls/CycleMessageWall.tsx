import { type CSSProperties, type ReactNode, useCallback, useState } from 'react';
import type { ElementSize } from '#app/components/layout/useElementSize.ts';
import type { EventMessage } from '#app/types/records.ts';
import { MessageWallColumn } from './MessageWallColumn.tsx';
import { NoMessages } from './NoMessages.tsx';
import { useRepeatingTimer } from './useRepeatingTimer.ts';
import { dealAgain, openWall, removeEntries, takeTurn, update } from './wallColumns.ts';
import type { PolledMessages } from './wallMessages.ts';
import { columnType } from './wallType.ts';

export interface MessageWallProps extends PolledMessages {
  nbcolumns: number;
  spacebetweencolumns: number;
  spacebetweenitems: number;
  /** How many messages may enter at once. */
  bufferSize: number;
  /** How long a turn takes. Without it the messages that find no room are not shown. */
  cycleDelay?: number | undefined;
  renderMessage(message: EventMessage): ReactNode;
  className?: string | undefined;
}

/** Shows the messages that have room, and gives the others their turn at a fixed pace. */
export function CycleMessageWall(props: MessageWallProps & ElementSize) {
  const { messages, nbcolumns, bufferSize, cycleDelay, spacebetweencolumns: space, height } = props;
  const [wall, setWall] = useState(() => openWall(messages, nbcolumns, bufferSize));
  const width = (props.width - (nbcolumns - 1) * space) / nbcolumns;
  const geometry = [nbcolumns, width, height].join();
  const [dealtFor, setDealtFor] = useState(geometry);
  if (dealtFor !== geometry) {
    setDealtFor(geometry);
    setWall(dealAgain(wall, nbcolumns, bufferSize));
  } else if (wall.messages !== messages) {
    setWall(update(wall, props, bufferSize));
  }
  useRepeatingTimer(cycleDelay, () => setWall(takeTurn));
  const remove = useCallback((keys: string[]) => setWall((before) => removeEntries(before, keys)), []);

  const type = columnType({ width, height }, props.spacebetweenitems);
  return (
    // Messages are measured anew in columns of another size.
    <div key={geometry} className="messagewall-content" style={{ '--type': `${type}px` } as CSSProperties}>
      {messages.length === 0 && <NoMessages />}
      {wall.columns.map((entries, index) => (
        <MessageWallColumn
          // biome-ignore lint/suspicious/noArrayIndexKey: a column is its position
          key={index}
          entries={entries}
          left={index * (width + space)}
          width={width}
          height={height}
          spacebetweenitems={props.spacebetweenitems}
          renderMessage={props.renderMessage}
          onNoRoom={remove}
        />
      ))}
    </div>
  );
}
