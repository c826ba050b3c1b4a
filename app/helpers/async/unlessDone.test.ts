import { expect, it, vi } from 'vitest';
import { saveOver, unlessDone } from './unlessDone.ts';

const sent = async () => 'sent';
const lost = () => Promise.reject(new TypeError('Failed to fetch'));
const refused = () => Promise.reject(new Response(null, { status: 404 }));
const yes = async () => true;
const no = async () => false;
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
  const ended = unlessDone(request, isDone).catch(() => 'failed');
  await vi.runAllTimersAsync();
  expect(await ended).toBe(outcome);
  vi.useRealTimers();
});

it.each([
  ['arrived', true],
  ['did not arrive', false],
])(
  "lays a change over a colleague's, and knows that it %s when the response is lost",
  async (_case, arrives) => {
    let stored = { title: 'Old', place: 'Changed by a colleague' };
    const save = saveOver(
      async () => stored,
      (latest) => ({ ...latest, title: 'New' }),
      (changed) => {
        if (arrives) stored = changed;
        return lost();
      },
    );
    expect(
      await save.then(
        () => true,
        () => false,
      ),
    ).toBe(arrives);
    expect(stored).toEqual({ title: arrives ? 'New' : 'Old', place: 'Changed by a colleague' });
  },
);
