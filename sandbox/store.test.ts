/*
 * Checks how the dates that a store gives its records work with "since" queries.
 */
import { expect, it } from 'vitest';
import { changedSince } from './query.ts';
import { createPlatformStore } from './store.ts';
import { ids, testPlatform } from './testPlatform.ts';

it('returns only the newest record to a sync from that record’s second', () => {
  const sessions = createPlatformStore(testPlatform()).event('demo')?.all('session') ?? [];
  // The first 19 characters end with the seconds, which cuts off the milliseconds.
  const since = sessions.at(-1)?.validFrom?.slice(0, 19);
  expect(sessions.filter((session) => changedSince(session, since))).toMatchObject([{ id: ids.workshop }]);
});
