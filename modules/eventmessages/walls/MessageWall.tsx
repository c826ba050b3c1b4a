import './MessageWall.css';
import { type ReactNode, useCallback, useState } from 'react';
import { AutoSize } from '#app/components/layout/AutoSize.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { EventMessage } from '#app/types/records.ts';
import { MessageWallColumn } from './MessageWallColumn.tsx';
import { layOut, removeEntries, select, type WallEntry } from './wallColumns.ts';
import type { PolledMessages } from './wallMessages.ts';

export interface MessageWallProps extends PolledMessages {
  nbcolumns: number;
  spacebetweencolumns: number;
  spacebetweenitems: number;
  renderMessage(message: EventMessage): ReactNode;
  className?: string | undefined;
}

/** In pixels. A screen too narrow for the configured columns, such as a phone's, gets fewer. */
const narrowestColumn = 180;

/** Columns in which each new message pushes the older ones down and, in the end, off the screen. */
export function MessageWall(props: MessageWallProps) {
  const { nbcolumns, spacebetweencolumns, className } = props;
  return (
    <AutoSize className={classNames('messagewall', className)}>
      {(width, height) => (
        <Columns
          {...props}
          // A new geometry starts a new layout.
          key={[width, height, nbcolumns, spacebetweencolumns].join()}
          nbcolumns={Math.max(1, Math.min(nbcolumns, Math.floor(width / narrowestColumn)))}
          width={width}
          height={height}
        />
      )}
    </AutoSize>
  );
}

function Columns(props: MessageWallProps & { width: number; height: number }) {
  const { messages, isWithdrawn, nbcolumns, spacebetweencolumns: space } = props;
  const [wall, setWall] = useState(() => layOut(messages, nbcolumns));
  const isGone = ({ message }: WallEntry) => isWithdrawn(message);
  if (wall.selection !== messages) setWall(select(wall, messages));
  else if (wall.columns.some((column) => column.some(isGone))) setWall(removeEntries(wall, isGone));
  const remove = useCallback(
    (keys: string[]) => setWall((before) => removeEntries(before, ({ key }) => keys.includes(key))),
    [],
  );

  const width = (props.width - (nbcolumns - 1) * space) / nbcolumns;
  return (
    <div className="messagewall-content">
      {wall.columns.map((entries, index) => (
        <MessageWallColumn
          // biome-ignore lint/suspicious/noArrayIndexKey: a column is its position
          key={index}
          entries={entries}
          left={index * (width + space)}
          width={width}
          height={props.height}
          spacebetweenitems={props.spacebetweenitems}
          renderMessage={props.renderMessage}
          onOffScreen={remove}
        />
      ))}
    </div>
  );
}
