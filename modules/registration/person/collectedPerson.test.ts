/*
 * Checks which answer to networking wins when the steps hold true and the user's record says
 * false: the record's, unless the field is still listed in unanswered.
 */
import { expect, it } from 'vitest';
import { upToDate } from './collectedPerson.ts';

it.each([
  ['one that is newer than the form’s holds', undefined, false],
  ['the form’s holds while the response to it is missing', { allowNetworking: true }, true],
])('of two answers to networking, %s', (_which, unanswered, allowNetworking) => {
  const registered = { allowNetworking: true };
  const data = { registered, saved: {}, ownAnswer: null, ...(unanswered && { unanswered }) };
  expect(upToDate(data, { id: 'p1', allowNetworking: false }).registered).toEqual({ allowNetworking });
});
