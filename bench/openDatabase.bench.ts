/*
 * Saves the large event once to files in memory, then compares opening it as a repository with
 * merely parsing its text.
 */
import { bench, describe } from 'vitest';
import { getEventRepository, setDefaultAdapter } from '#app/data/storage/localRepositories.ts';
import { memoryAdapter } from '#app/testing/memoryAdapter.ts';
import { largeRepository } from './largeEvent.ts';

const adapter = memoryAdapter();
// Has to precede the save, so that saving and opening use the same files.
setDefaultAdapter(() => adapter);
await largeRepository().save();
/**
 * Takes the first stored file as the event's text, for the title and the yardstick.
 */
const [text = ''] = adapter.files.values();

// Garbage collection dominates with large results: use long runs, and retain each result until the next.
const options = { time: 5000 };
const kept: { result?: unknown } = {};

describe(`opening an event of ${(text.length / 1e6).toFixed(1)} MB`, () => {
  bench(
    'its database, with a record found in each collection',
    async () => {
      const repository = await getEventRepository('large').ready;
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
