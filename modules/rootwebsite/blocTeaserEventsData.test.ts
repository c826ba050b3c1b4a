/*
 * Checks which events the bloc's loader shows at once, which it passes on after the response, and
 * what it sends to the server. The tests go through `open`, which runs the loader against an
 * in-memory database and a mocked `postJson`. Calling it again within a test reuses that database,
 * which is how the cache is observed.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { getWebsiteRepository, setDefaultAdapter } from '#app/data/storage/localRepositories.ts';
import { memoryAdapter } from '#app/testing/memoryAdapter.ts';
import type { WebsiteRepository } from '#app/types/database.ts';
import type { PageRecord } from '#app/types/pages.ts';
import type { AppState } from '#app/types/state.ts';
import type { BlocContent } from '#app/types/templates.ts';
import { blocTeaserEventsData, type TeaserEventsState } from './blocTeaserEventsData.ts';

const summit = {
  id: 'r1',
  event: { id: 'e1', tinyUrl: 'summit', eventKey: 'summit', startDate: '2026-06-12T09:00:00' },
};
const page = {} as PageRecord;

let data: WebsiteRepository;
const postJson = vi.fn();

// A new adapter and database for each test keep one test's cached list from reaching the next.
beforeEach(async () => {
  setDefaultAdapter(() => memoryAdapter());
  data = await getWebsiteRepository('c1', 'w1', true).ready;
  // The second record has no event. The loader has to drop it, so the expected lists hold `summit`
  // alone.
  postJson.mockReset().mockResolvedValue({ data: [summit, { id: 'r2' }] });
});

/** Returns the events that the bloc shows immediately, and after the server's response. */
async function open(properties: BlocContent['properties'] = {}, blocState: TeaserEventsState = {}) {
  const rootwebsite = { data, customerid: 'c1', websiteid: 'w1', requestManager: { postJson } };
  const content = { id: 'list', type: 'teaserevents', properties };
  const update = vi.fn();
  // Not awaited yet: the loader puts cached events into `blocState` before it returns its promise,
  // so the next line reads what is shown before any response.
  const done = blocTeaserEventsData(page, blocState, content, { rootwebsite } as unknown as AppState, update);
  const atOnce = blocState.events;
  await done;
  return { atOnce, later: update.mock.lastCall?.[0].events, update };
}

// The last case has both kinds of filter and expects only `where` to be sent. `toMatchObject`
// ignores other parts of the body, such as the selects.
it.each([
  [{}, { orders: [{ value: { event: { startDate: {} } } }] }],
  [{ sort: { propName: 'event.title' } }, { orders: [{ desc: true, value: { event: { title: {} } } }] }],
  [
    { filterexpr: [{ name: 'event.city', op: 'eq', val: 'Nantes' }] },
    { filters: { event: { city: { $equal: 'Nantes' } } } },
  ],
  [{ filterexpr: [{ name: 'a', val: 1 }], where: { b: 2 } }, { filters: { b: 2 } }],
])('builds the query for %o', async (properties, body) => {
  expect((await open(properties)).later).toEqual([summit]);
  const [path, sent] = postJson.mock.lastCall ?? [];
  expect(path).toBe('c1/w1/websiteevent/query');
  expect(JSON.parse(sent)).toMatchObject(body);
});

it('shows the cached events until the server responds', async () => {
  expect(await open()).toMatchObject({ atOnce: undefined, later: [summit] });
  postJson.mockRejectedValueOnce(new TypeError('no network'));
  // Both calls share this object. The failed one leaves it with the cached events and `isOld` set,
  // so the next call asks the server again.
  const blocState = {};
  expect(await open({}, blocState)).toMatchObject({ atOnce: [summit], later: undefined });
  expect(await open({}, blocState)).toMatchObject({ atOnce: [summit], later: [summit] });
});

it('can ask again when the first request fails', async () => {
  postJson.mockRejectedValueOnce(new TypeError('no network'));
  const { atOnce, later, update } = await open();
  expect([atOnce, later]).toEqual([undefined, undefined]);
  // The cache is empty here, so the failure hands out a `retry`. Calling it sends a second
  // request, which gets the default response.
  await update.mock.lastCall?.[0].retry();
  expect(update.mock.lastCall?.[0]).toMatchObject({ events: [summit], retry: undefined });
});

it('skips the request when the page has its events, and caches them in a rebuilt database', async () => {
  // These events aren't marked old, so they count as confirmed and are only written to the cache.
  // The second `open` starts without events and finds them there.
  await open({}, { events: [summit] });
  expect(postJson).not.toHaveBeenCalled();
  expect((await open()).atOnce).toEqual([summit]);
});
