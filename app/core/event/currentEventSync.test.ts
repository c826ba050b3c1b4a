// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { detail } from '#app/testing/fakeEvent.ts';
import { openApp } from '#app/testing/renderInApp.tsx';
import { syncCurrentEvent, syncSavedRecord } from './currentEventSync.ts';

it('syncs again for a record that was saved during a sync', async () => {
  // Held back to keep the first sync running while the record is saved.
  const response = withResolvers<object>();
  const { store, requests } = await openApp({
    api: ({ path }) => (path.endsWith('/detail') ? response.promise : []),
  });
  // Counts the syncs by their requests for the event's detail.
  const started = () => requests.filter(({ path }) => path.endsWith('/detail')).length;
  store.dispatch(syncCurrentEvent());
  await expect.poll(started).toBe(1);
  const synced = store.dispatch(syncSavedRecord());
  // Answers in a later task, once syncSavedRecord has been dispatched. The second sync gets the
  // same, already resolved response.
  setTimeout(response.resolve, 0, detail);
  await synced;
  expect(started()).toBe(2);
});
