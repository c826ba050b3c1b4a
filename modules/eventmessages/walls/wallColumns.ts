import type { EventMessage } from '#app/types/records.ts';
import { getNewMessages, type Messages } from './wallMessages.ts';

/** How the wall's messages are dealt over its columns, and stacked within one. */

export interface WallEntry {
  /** A message that enters the wall again gets a new key, so that it fades in at the top instead of flying there. */
  key: string;
  message: EventMessage;
}

export interface WallColumns {
  /** The newest entry of a column is its last. */
  columns: readonly (readonly WallEntry[])[];
  selection: Messages;
  /** How many messages have entered since the layout, which tells the next column. */
  entered: number;
}

const entryOf = (message: EventMessage, turn: number | 'first'): WallEntry => ({
  key: `${message.id}-${turn}`,
  message,
});

export const layOut = (selection: Messages, count: number): WallColumns => ({
  columns: Array.from({ length: count }, (_, column) =>
    selection
      .filter((_message, index) => index % count === column)
      .map((message) => entryOf(message, 'first')),
  ),
  selection,
  entered: 0,
});

export const removeEntries = (wall: WallColumns, isGone: (entry: WallEntry) => boolean): WallColumns => ({
  ...wall,
  columns: wall.columns.map((column) =>
    column.some(isGone) ? column.filter((entry) => !isGone(entry)) : column,
  ),
});

/** Each message that is new in the selection tops the next column. Those that left it stay until pushed off. */
export function select(wall: WallColumns, selection: Messages): WallColumns {
  if (wall.selection.length === 0 && wall.entered === 0) return layOut(selection, wall.columns.length);
  return getNewMessages(wall.selection, selection).reduce(enter, { ...wall, selection });
}

function enter(wall: WallColumns, message: EventMessage): WallColumns {
  const { columns, entered } = removeEntries(wall, (entry) => entry.message.id === message.id);
  const next = entered % columns.length;
  return {
    ...wall,
    columns: columns.map((column, index) =>
      index === next ? [...column, entryOf(message, entered)] : column,
    ),
    entered: entered + 1,
  };
}

/** Each entry's distance from the top of its column; undefined until it has been measured. */
export function stackOffsets(
  heights: readonly (number | undefined)[],
  space: number,
): (number | undefined)[] {
  let next = 0;
  const fromNewest = heights.toReversed().map((height) => {
    if (!height) return undefined;
    const offset = next;
    next += height + space;
    return offset;
  });
  return fromNewest.reverse();
}
