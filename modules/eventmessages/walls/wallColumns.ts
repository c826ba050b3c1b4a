import { changedFields } from '#app/helpers/records/mergeChanges.ts';
import type { EventMessage } from '#app/types/records.ts';
import { getNewMessages, type Messages, type PolledMessages } from './wallMessages.ts';

/** Which messages are on the wall, in which column, and which one comes next. */

export interface WallEntry {
  /** A message that enters the wall again gets a new key, so that it fades in at the top instead of flying there. */
  key: string;
  message: EventMessage;
}

export interface WallColumns {
  /** The top entry of a column is its last. */
  columns: readonly (readonly WallEntry[])[];
  messages: Messages;
  /** By message id, the last turn during which it was on the wall. */
  pastTurns: ReadonlyMap<string, number>;
  turn: number;
  /** How many entries were made, for their keys. */
  made: number;
  /** The column that the next message enters. */
  next: number;
}

const idsOf = ({ columns }: WallColumns) => new Set(columns.flat().map(({ message }) => message.id));

/** The messages that are not on the wall: first those that have not been, then those whose turn is longest ago. */
function waiting(wall: WallColumns): Messages {
  const shown = idsOf(wall);
  const lastTurn = ({ id }: EventMessage) => wall.pastTurns.get(id) ?? 0;
  return wall.messages.filter(({ id }) => !shown.has(id)).sort((a, b) => lastTurn(a) - lastTurn(b));
}

/** Fills the columns row by row. */
function deal(wall: WallColumns, messages: Messages, count: number): WallColumns {
  const entries = messages.map((message, index) => ({ key: `${message.id}-${wall.made + index}`, message }));
  const columns = Array.from({ length: count }, (_none, column) =>
    entries.filter((_entry, index) => index % count === column).reverse(),
  );
  return { ...wall, columns, made: wall.made + entries.length, next: 0 };
}

export const openWall = (messages: Messages, count: number, size: number): WallColumns =>
  deal(
    { columns: [], messages, pastTurns: new Map(), turn: 0, made: 0, next: 0 },
    messages.slice(0, size),
    count,
  );

/** For another size of the screen: what is on the wall stays first, and others fill the room that is left. */
export function dealAgain(wall: WallColumns, count: number, size: number): WallColumns {
  const fromTop = wall.columns.map((column) => column.toReversed());
  const longest = Math.max(0, ...fromTop.map(({ length }) => length));
  const rows = Array.from({ length: longest }, (_none, row) =>
    fromTop.flatMap((column) => column[row] ?? []),
  );
  const shown = rows.flat().map(({ message }) => message);
  return deal(wall, [...shown, ...waiting(wall)].slice(0, size), count);
}

function enter(wall: WallColumns, message: EventMessage): WallColumns {
  const { columns, made, next } = wall;
  const entry = { key: `${message.id}-${made}`, message };
  return {
    ...wall,
    columns: columns.map((column, index) => (index === next ? [...column, entry] : column)),
    made: made + 1,
    next: (next + 1) % columns.length,
  };
}

/** New messages enter at once, the first one last, so that it is at the top. */
export function update(
  wall: WallColumns,
  { messages, isWithdrawn }: PolledMessages,
  size: number,
): WallColumns {
  if (wall.messages.length === 0)
    return deal({ ...wall, messages }, messages.slice(0, size), wall.columns.length);
  const latest = new Map(messages.map((message) => [message.id, message]));
  const upToDate = (entry: WallEntry): WallEntry => {
    const message = latest.get(entry.message.id);
    const isChanged = message && Object.keys(changedFields(message, entry.message)).length > 0;
    return isChanged ? { ...entry, message } : entry;
  };
  const columns = wall.columns.map((column) => {
    const kept = column.filter(({ message }) => !isWithdrawn(message)).map(upToDate);
    // The same list again, so that most polls render nothing.
    const isSame = kept.length === column.length && kept.every((entry, index) => entry === column[index]);
    return isSame ? column : kept;
  });
  // One that has left the response's page may still be on the wall.
  const known = [...wall.messages, ...columns.flat().map(({ message }) => message)];
  return getNewMessages(known, messages)
    .slice(0, size)
    .reduceRight(enter, { ...wall, columns, messages });
}

/** While messages are waiting, one enters with each turn. */
export function takeTurn(wall: WallColumns): WallColumns {
  const [message] = waiting(wall);
  if (!message) return wall;
  const turn = wall.turn + 1;
  const shown = idsOf(wall);
  const pastTurns = new Map(
    wall.messages.map(({ id }) => [id, shown.has(id) ? turn : (wall.pastTurns.get(id) ?? 0)]),
  );
  return enter({ ...wall, pastTurns, turn }, message);
}

export const removeEntries = (wall: WallColumns, keys: readonly string[]): WallColumns => ({
  ...wall,
  columns: wall.columns.map((column) =>
    column.some(({ key }) => keys.includes(key)) ? column.filter(({ key }) => !keys.includes(key)) : column,
  ),
});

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
