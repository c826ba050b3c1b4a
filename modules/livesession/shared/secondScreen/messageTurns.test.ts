/*
 * Checks the order in which messages take turns, by past turns first and then by age.
 */
import { expect, it } from 'vitest';
import { inTurn } from './messageTurns.ts';

const message = (id: string, answerDate?: string) => ({
  id,
  liveSessionStepId: 'q1',
  answerDate,
  answer: {},
});
const ids = (...args: Parameters<typeof inTurn>) => inTurn(...args).map(({ id }) => id);

it('puts the newest message first, and those that have had their turn last', () => {
  const messages = ['a', 'b', 'c', 'd'].map((id, day) => message(id, `2030-01-0${day + 1}`));
  expect(ids(messages, new Map())).toEqual(['d', 'c', 'b', 'a']);
  const past = new Map([
    ['d', 1],
    ['c', 1],
    ['b', 2],
  ]);
  // `e` and `a` have had no turn yet. `d` and `c` had theirs in turn 1, before `b` in turn 2, so
  // `b` waits longest.
  expect(ids([...messages, message('e', '2030-01-09')], past)).toEqual(['e', 'a', 'd', 'c', 'b']);
});

it('takes the last of the list for the newest where the dates tell nothing', () => {
  expect(ids([message('a'), message('b', 'yesterday')], new Map())).toEqual(['b', 'a']);
});
