/*
 * Checks how `unlessDone` settles for each pairing of a request's end with an answer of `isDone`.
 * Fake timers let its time limit pass at once.
 */
import { expect, it, vi } from 'vitest';
import { unlessDone } from './unlessDone.ts';

const sent = async () => 'sent';
const lost = () => Promise.reject(new TypeError('Failed to fetch'));
const refused = () => Promise.reject(new Response(null, { status: 404 }));
const yes = async () => true;
const no = async () => false;
/**
 * Stays pending for good, so only the time limit can end the wait.
 */
const never = () => new Promise<boolean>(() => {});

it.each([
  ['is accepted', sent, no, 'sent'],
  ['has arrived without a response', lost, yes, undefined],
  ['is refused as done already', refused, yes, undefined],
  ['is refused', refused, no, 'failed'],
  ['is lost, as is the look-up', lost, lost, 'failed'],
  ['is lost on a network that stays silent', lost, never, 'failed'],
])('tells how a request ends that %s', async (_case, request, isDone, outcome) => {
  vi.useFakeTimers();
  // Caught before the timers run, or the rejection would go unhandled meanwhile.
  const ended = unlessDone(request, isDone).catch(() => 'failed');
  await vi.runAllTimersAsync();
  expect(await ended).toBe(outcome);
  vi.useRealTimers();
});
