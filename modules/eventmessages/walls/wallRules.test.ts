/*
 * Checks the rules of the message walls without rendering anything: which polled messages stay,
 * how they are ordered and dealt to columns, and how settings become sizes and delays. Messages
 * are single letters, so a whole wall compares as a few short strings. `withRoom` stands in for
 * the screen: it takes away what no longer fits after a change, and those messages wait for a
 * later turn.
 */
import { expect, it } from 'vitest';
import {
  dealAgain,
  openWall,
  removeEntries,
  stackOffsets,
  takeTurn,
  update,
  type WallColumns,
} from './wallColumns.ts';
import { inWallOrder, type Messages, readPoll } from './wallMessages.ts';
import { readBoardSettings, readWallSettings } from './wallSettings.ts';
import { boardLayout } from './wallType.ts';

/** One letter per message; a capital is a refused one. */
const list = (letters: string): Messages =>
  [...letters].map((id) => ({ id: id.toLowerCase(), status: id < 'a' ? 'Refused' : 'Published' }));
const ids = (messages: Messages) => messages.map(({ id }) => id).join('');
/** The columns of a wall with room for `room` messages in each, from their tops. */
function withRoom(wall: WallColumns, room: number): WallColumns {
  // A column's array ends with its top entry, so `slice(0, -room)` is what lies below the first
  // `room` messages. `room` must be at least 1: `slice(0, -0)` is empty and would remove nothing.
  return removeEntries(
    wall,
    wall.columns.flatMap((column) => column.slice(0, -room).map(({ key }) => key)),
  );
}
const columnsOf = ({ columns }: WallColumns) =>
  columns.map((column) => ids(column.map(({ message }) => message).reverse()));

it.each([
  ['a full page says nothing of the others', 'aBc', 'ac', 'b'],
  ['a short page is the whole list', 'ca', 'ca', 'b'],
])('polls pages of three: %s', (_name, response, shown, withdrawn) => {
  // `aBc` fills the page of three, so only the refused b is withdrawn; `ca` is one short, so b is
  // withdrawn by its absence.
  const { messages, isWithdrawn } = readPoll(list(response), 3);
  expect([ids(messages), ids(list('abc').filter(isWithdrawn))]).toEqual([shown, withdrawn]);
});

it.each([
  [undefined, 'cab'],
  [[{ by: 'MessageDate' }], 'bac'],
  [[{ by: 'Likes', desc: true }], 'bac'],
])('puts the messages of a query with the order %j in the order %s', (order, expected) => {
  // Without a date, b counts as time 0 and comes last in `cab`.
  const dates = { a: '2030-05-01T09:00:00', b: undefined, c: '2030-05-02T09:00:00' };
  const messages = list('bac').map((message) => ({ ...message, messageDate: dates[message.id as 'a'] }));
  expect(ids(inWallOrder(messages, order && { order }))).toBe(expected);
});

it('gives every message a turn, the newest first and each of them once before any returns', () => {
  let wall = withRoom(openWall(list('abcdefgh'), 2, 9), 2);
  expect(columnsOf(wall)).toEqual(['ac', 'bd']);
  // Turns alternate between the columns, hence `index % 2`. The first puts e above a and pushes c
  // out, the second puts f above b and pushes d out. After e to h, the others return in the order
  // they left: c, d, a, b.
  const tops = [...'123456789'].map((_turn, index) => {
    wall = withRoom(takeTurn(wall), 2);
    return columnsOf(wall)[index % 2]?.[0];
  });
  expect(tops.join('')).toBe('efghcdabe');
});

it('rests while all messages have room', () => {
  const wall = openWall(list('abc'), 2, 9);
  // `toBe` demands the same object, not just an equal one.
  expect(takeTurn(wall)).toBe(wall);
});

it('puts the newest of many new messages at the top, and gives the others the next turns', () => {
  // Only x and y have room, so z already waits; c and d must still get their turns before it.
  const before = withRoom(openWall(list('xyz'), 2, 9), 1);
  let wall = withRoom(update(before, readPoll(list('abcdxyz'), 9), 9), 1);
  expect(columnsOf(wall)).toEqual(['b', 'a']);
  wall = withRoom(takeTurn(wall), 1);
  expect(columnsOf(wall)).toEqual(['c', 'a']);
  wall = withRoom(takeTurn(wall), 1);
  expect(columnsOf(wall)).toEqual(['c', 'd']);
});

it('drops a withdrawn message, and shows a corrected text', () => {
  const wall = openWall(list('abc'), 1, 9);
  // Two messages are fewer than nine, so the missing c is withdrawn along with the refused b.
  const response = [{ id: 'a', text: 'Corrected' }, ...list('B')];
  const [column] = update(wall, readPoll(response, 9), 9).columns;
  expect(column?.map(({ message }) => message)).toEqual([response[0]]);
});

it('keeps what is on the wall when its size changes, and fills the new room with those that wait', () => {
  const wall = withRoom(takeTurn(withRoom(openWall(list('abcdefgh'), 2, 9), 2)), 2);
  expect(columnsOf(wall)).toEqual(['ea', 'bd']);
  // Read row by row, the old wall gives e, b, a, d; the waiting f, g, h, c follow in the same way
  // across three columns.
  expect(columnsOf(dealAgain(wall, 3, 9))).toEqual(['edh', 'bfc', 'ag']);
});

it('stacks a column from its newest entry, skipping those without a height', () => {
  // From the end: 100 lies at 0, 50 at 100 + 10 = 110, and 30 at 110 + 50 + 10 = 170.
  expect(stackOffsets([30, undefined, 50, 100], 10)).toEqual([170, undefined, 110, 0]);
});

// Thirty messages, and then fifteen, would need a type below 16 pixels, so the last case ends with
// pages of ten.
it.each([
  ['eight', 8, [1800, 930], { columns: 4, rows: 2 }],
  ['eight on an upright screen', 8, [1000, 1700], { columns: 2, rows: 4 }],
  ['twenty', 20, [1800, 930], { columns: 7, rows: 3 }],
  ['thirty, in three turns', 30, [1200, 518], { columns: 5, rows: 2 }],
])('arranges %s messages', (_name, count, [width = 0, height = 0], expected) => {
  expect(boardLayout({ width, height }, count, 16)).toMatchObject(expected);
});

it.each([
  [5000, 60_000],
  [10_000, 10_000],
])('takes a refresh delay of %i as %i', (refreshdelay, refreshDelay) => {
  expect(readWallSettings({ refreshdelay })).toMatchObject({ refreshDelay });
});

// An unknown mode becomes a wall but keeps the default count of 30, which makes the size 30 + 10 =
// 40.
it.each([
  [
    { displayMode: 'single', nbmessage: 20 },
    { mode: 'single', count: 1 },
  ],
  [
    { displayMode: 'wall', nbmessage: 20 },
    { mode: 'wall', count: 8 },
  ],
  [
    { displayMode: 'grid', nbmessage: 20 },
    { mode: 'grid', count: 20 },
  ],
  [
    { displayMode: 'other', randomizeMessage: true },
    { mode: 'wall', count: 30, size: 40 },
  ],
])('reads the board settings %j', (settings, expected) => {
  expect(readBoardSettings(settings)).toMatchObject(expected);
});
