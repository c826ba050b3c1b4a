/*
 * Checks how unsent and refused actions are read back from the shared action queue. An action
 * counts as in progress from its local write until it is queued, and both readers must wait out
 * that gap or they would miss it. The cases enqueue into one queue that is not emptied between
 * them, so each uses its own event id.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { useDevice } from '#app/testing/fakeUser.ts';
import type { AppDispatch, AppState } from '#app/types/state.ts';
import { actionQueue } from './appActionQueue.ts';
import type { AppQueueMessage } from './queueMessages.ts';
import { getRefused, getUnsent, whileQueuing, withUnsentActions } from './unsentActions.ts';

beforeEach(() => void useDevice());
afterEach(() => vi.unstubAllGlobals());

const dispatch: AppDispatch = (action: unknown) => action as never;
const getState = () => ({ user: {} }) as AppState;

it.each<[what: string, readUnsent: (eventId: string) => Promise<unknown>]>([
  ['a start', getUnsent],
  [
    'a sync',
    (eventId) =>
      withUnsentActions<AppQueueMessage[]>(
        eventId,
        async () => [],
        (replayed, action) => [...replayed, action],
      ),
  ],
])('%s waits for an action that is between its local write and the queue', async (what, readUnsent) => {
  const message = { type: 'dismissnotification', payload: { eventId: what } };
  const written = withResolvers<void>();
  // Not awaited, so the action is still in progress when the read below starts.
  whileQueuing(async () => {
    await written.promise;
    await actionQueue.enqueue(message, dispatch, getState, false);
  });
  const unsent = readUnsent(what);
  // Released only after the read has begun; a reader that did not wait would yield an empty list.
  setTimeout(written.resolve, 10);
  expect(await unsent).toMatchObject([message]);
});

it('keeps what an earlier visitor has written from the next one', async () => {
  const message = { type: 'surveyanswer', payload: { eventId: 'shared' } };
  await actionQueue.enqueue(message, dispatch, getState, false);
  const own = actionQueue.queue.at(-1)!;
  for (const refused of [own, { ...own, id: 'earlier', visit: 'earlier' }])
    await actionQueue.dismiss(refused);
  // Matching an array also compares its length, so the copy with the other visit must be filtered
  // out.
  expect(getRefused()).toMatchObject([{ id: own.id }]);
});
