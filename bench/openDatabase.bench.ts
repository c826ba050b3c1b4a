import { bench, describe } from 'vitest';
import { getEventRepository } from '#app/data/storage/localRepositories.ts';
import { largeRepository } from './largeEvent.ts';

const text = largeRepository().db.toJSON();
const adapter = {
  loadDatabase: async () => text,
  saveDatabase: async () => {},
  deleteDatabase: async () => {},
};

// Large results cost most where they are cleared away: long runs, and both sides keep theirs until the next.
const options = { time: 5000 };
const kept: { result?: unknown } = {};

describe(`opening an event of ${(text.length / 1e6).toFixed(1)} MB`, () => {
  bench(
    'its database, with a record found in each collection',
    async () => {
      const repository = await getEventRepository('large', { adapter }).ready;
      const { sessions, speakers, exhibitors } = repository;
      for (const collection of [sessions, speakers, exhibitors]) collection.findOne({ id: 'unknown' });
      kept.result = repository;
    },
    options,
  );

  bench(
    'yardstick: JSON.parse of the same text',
    () => {
      kept.result = JSON.parse(text);
    },
    options,
  );
});
