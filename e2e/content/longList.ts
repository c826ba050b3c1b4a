/*
 * Makes a platform for tests of very long lists: it starts from the demo, fills up each event's
 * sessions with copies, and sets the programme's page size to the same number.
 */
import { createDemoPlatform } from '#sandbox/demo/index.ts';
import type { Entity, Platform } from '#sandbox/model.ts';

interface PageConfig {
  blocs: { content: { properties: Record<string, unknown> }[] }[];
}

/**
 * Goes round the records until there are enough: 3 records and a count of 5 give the three
 * themselves, then copies of the first two with `-3` and `-4` after their ids, which keeps the ids
 * apart.
 */
const repeated = (records: Entity[], count: number): Entity[] =>
  Array.from({ length: count }, (_, index) => {
    const record = records[index % records.length] as Entity;
    return index < records.length ? record : { ...record, id: `${record.id}-${index}` };
  });

/** The demo with as many sessions as asked for in each event, all on one page of the programme. */
export const platformWithLongList =
  (sessions: number) =>
  (baseUrl: string): Platform => {
    const platform = createDemoPlatform({ baseUrl, sessions });
    for (const { templates, entities } of platform.events) {
      entities.session = repeated(entities.session ?? [], sessions);
      const pages = templates.filter(({ tinyUrl }) => tinyUrl === 'allsessions');
      const blocs = pages.flatMap(({ config }) => (config as unknown as PageConfig).blocs);
      for (const { properties } of blocs.flatMap(({ content }) => content)) {
        // Changes the new platform's own configuration in place.
        Object.assign(properties, { pageSize: sessions, groupByOptions: {} });
      }
    }
    return platform;
  };
