/*
 * Generates one demo event when the module loads, and offers its records both as plain arrays and
 * as a filled repository, so that the benchmarks which import it work on the same data.
 */
import { fromJSON } from '#app/data/storage/localRepositories.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { Exhibitor, Session, Speaker } from '#app/types/records.ts';
import { createDemoPlatform } from '#sandbox/demo/index.ts';

/** The size of a very large trade fair: the most that a phone has to store and search. */

const size = { sessions: 5000, exhibitors: 2000, speakers: 3000 };

const [event] = createDemoPlatform({ baseUrl: 'https://media.example.com', ...size }).events;
if (!event) throw new Error('The demo platform has no event');

export const largeEvent = {
  sessions: event.entities.session as unknown as Session[],
  speakers: event.entities.speaker as unknown as Speaker[],
  exhibitors: event.entities.exhibitor as unknown as Exhibitor[],
};

export function largeRepository(): EventRepository {
  const repository = fromJSON('large', '');
  for (const [name, records] of Object.entries(largeEvent)) {
    // The keys of `largeEvent` double as the repository's collection names.
    const collection = repository[name as keyof typeof largeEvent];
    // Each collection gets its own copy, so changes to stored records reach neither `largeEvent`
    // nor a repository built later.
    for (const record of records) collection.insert(structuredClone(record) as never);
  }
  return repository;
}
