/*
 * Compares the app's paged sync with the least work that the same merge needs: a Map by id, fed
 * from the same pages in memory.
 */
import { bench, describe } from 'vitest';
import { fromJSON } from '#app/data/storage/localRepositories.ts';
import { syncRecursiveEntity } from '#app/data/sync/syncEngine.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { Session } from '#app/types/records.ts';
import { largeEvent } from './largeEvent.ts';

const pageSize = 100;
const { sessions } = largeEvent;
/**
 * 5,000 sessions make 50 pages; rounding up keeps a shorter last page when the size doesn't divide
 * evenly.
 */
const pages = Array.from({ length: Math.ceil(sessions.length / pageSize) }, (_none, index) =>
  sessions.slice(index * pageSize, (index + 1) * pageSize),
);

describe(`merging ${pages.length} pages of ${pageSize} sessions`, () => {
  bench('the sync', async () => {
    // A new repository for each run, so that every run merges into empty collections.
    const repository = fromJSON('large', '');
    await syncRecursiveEntity(getLogger('Data'), repository, false, 'sessions', repository.sessions, {
      pageSize,
      count: async () => sessions.length,
      fetchPage: async (index) => pages[index],
    });
  });

  bench('yardstick: the same Map by hand', async () => {
    const byId = new Map<string, Session>();
    for (let index = 0; index < pages.length; index++) {
      // Awaits each page, as a sync must, so that both sides pay for it.
      const page = await (async () => pages[index] ?? [])();
      for (const session of page) {
        const known = byId.get(session.id);
        if (known) Object.assign(known, session);
        else byId.set(session.id, session);
      }
    }
  });
});
