import { bench, describe } from 'vitest';
import { getEventRepository } from '#app/data/localRepositories.ts';
import { largeRepository } from './largeEvent.ts';

const text = largeRepository().db.toJSON();
const adapter = {
  loadDatabase: async () => text,
  saveDatabase: async () => {},
  deleteDatabase: async () => {},
};

// Long texts leave much garbage: short runs measure the collector.
const options = { time: 5000 };

describe(`opening an event of ${(text.length / 1e6).toFixed(1)} MB`, () => {
  bench(
    'its database, with a record found in each collection',
    async () => {
      const { sessions, speakers, exhibitors } = await getEventRepository('large', { adapter }).ready;
      for (const collection of [sessions, speakers, exhibitors]) collection.findOne({ id: 'unknown' });
    },
    options,
  );

  bench(
    'yardstick: JSON.parse of the same text',
    () => {
      JSON.parse(text);
    },
    options,
  );
});
