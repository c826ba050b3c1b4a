import { expect, it } from 'vitest';
import { layOut, select, stackOffsets, type WallColumns } from './wallColumns.ts';
import { applyPoll, feedWindow, type Messages, moveWindow, openWindow } from './wallMessages.ts';
import { readBoardSettings, readWallSettings } from './wallSettings.ts';

/** One letter per message; a capital is a refused one. */
const list = (letters: string): Messages =>
  [...letters].map((id) => ({ id: id.toLowerCase(), status: id < 'a' ? 'Refused' : 'Published' }));
const ids = (messages: Messages) => messages.map(({ id }) => id).join('');
const columnsOf = ({ columns }: WallColumns) =>
  columns.map((column) => ids(column.map(({ message }) => message)));

it.each([
  ['an unseen message replaces the list', 'dXa', 'da', ''],
  ['a new order changes nothing', 'cba', 'abc', ''],
  ['a refused message leaves a full page', 'aBc', 'ac', 'b'],
  ['a missing message leaves a short page', 'ca', 'ac', 'b'],
])('polls pages of three: %s', (_name, response, kept, withdrawn) => {
  const { messages, isWithdrawn } = applyPoll(list('abc'), list(response), 3);
  expect([ids(messages), ids(list('abc').filter(isWithdrawn))]).toEqual([kept, withdrawn]);
});

it('moves the window around the list, and adds a new message at once', () => {
  let view = openWindow(list('abcd'), 3);
  const selections = [1, 2, 3, 4].map(() => {
    view = moveWindow(view, 3);
    return ids(view.selection);
  });
  expect(selections).toEqual(['bcd', 'cda', 'dab', 'abc']);
  expect(ids(feedWindow(view, applyPoll(view.messages, list('eacd'), 9), 3).selection)).toBe('ace');
});

it('deals entering messages over the columns in turn, and never holds one twice', () => {
  let wall = layOut(list('abc'), 2);
  expect(columnsOf(wall)).toEqual(['ac', 'b']);
  wall = select(wall, list('bcd'));
  expect(columnsOf(wall)).toEqual(['acd', 'b']);
  wall = select(wall, list('cda'));
  expect(columnsOf(wall)).toEqual(['cd', 'ba']);
});

it('stacks a column from its newest entry, skipping those without a height', () => {
  expect(stackOffsets([30, undefined, 50, 100], 10)).toEqual([170, undefined, 110, 0]);
});

it.each([
  [5000, 60_000],
  [10_000, 10_000],
])('takes a refresh delay of %i as %i', (refreshdelay, refreshDelay) => {
  expect(readWallSettings({ refreshdelay })).toMatchObject({ refreshDelay });
});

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
