/*
 * Checks `closingReason` at one fixed moment, with due dates just before and after it.
 */
import { expect, test } from 'vitest';
import { closingReason, type Task } from './taskRules.ts';

const closing = (dueDate: string): Task => ({ dueDate, closeAfterDueDate: true });
/**
 * This is 18:00:01 in Paris, an hour ahead of UTC on that day, so 18:00 has passed and 18:01 has
 * not.
 */
const justAfterSixInParis = Date.parse('2020-03-01T17:00:01Z');

// '+00:00' is dropped and the time read as Paris time; '-05:00' stays, which means 23:00 UTC.
test.each<[Task, boolean, string | undefined]>([
  [closing('2020-03-01T18:00:00'), false, 'duedate'],
  [closing('2020-03-01T18:01:00'), false, undefined],
  [closing('2020-03-01T18:00:00+00:00'), false, 'duedate'],
  [closing('2020-03-01T18:00:00-05:00'), false, undefined],
  [closing('2020-03-01T18:00:00'), true, undefined],
  [{ dueDate: '2020-03-01T18:00:00' }, false, undefined],
  [{ closeAfterDueDate: true, closeAfterAnswer: true }, false, undefined],
  [{ closeAfterAnswer: true }, true, 'hasanswer'],
])('the task %o, completed: %s, is closed by %s', (task, isCompleted, reason) => {
  expect(closingReason({ task, isCompleted }, 'Europe/Paris', justAfterSixInParis)).toBe(reason);
});
