/*
 * Builds the demo platform once for a fixed day and checks that its content is consistent: size,
 * repeatability, translations, ids, references, links, pictures and icons. The tests share that
 * platform and must not change it. Most of them walk the nested data with one recursive generator
 * or look ids up in sets, gather whatever is wrong in a list and expect that list to be empty, so
 * that a failure names the offending values.
 */
import { describe, expect, it } from 'vitest';
import { deferredNames, startupNames } from '../../tools/icons/iconCss.ts';
import type { Entity, EventData, Template } from '../model.ts';
import { createDemoPlatform } from './index.ts';

const baseUrl = 'http://localhost:8080';
/**
 * Months count from 0, so this is 5 May 2026, the day that the start date below must show.
 */
const today = new Date(2026, 4, 5);
const platform = createDemoPlatform({ baseUrl, today });
/**
 * Relies on the order in which the platform lists its events: the fair first, then the private
 * one.
 */
const [fair, council] = platform.events as [EventData, EventData];

/** Yields every object in a value, recursively. */
function* objects(value: unknown): Generator<Record<string, unknown>> {
  // `typeof null` is 'object', hence the separate test. There is no guard against cycles, so the
  // data must be a tree or at least free of loops.
  if (typeof value !== 'object' || value === null || value instanceof Map) return;
  // Arrays are not yielded themselves, but the next line still visits their items.
  if (!Array.isArray(value)) yield value as Record<string, unknown>;
  for (const property of Object.values(value)) yield* objects(property);
}

const guid = /^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/;
/**
 * A kind without records gives an empty set, so any reference to it counts as unresolved instead
 * of throwing.
 */
const idsOf = (records: Entity[] = []) => new Set(records.map(({ id }) => id));
const named = (templates: Template[], contentType: string) =>
  new Set(templates.filter((template) => template.contentType === contentType).map(({ tinyUrl }) => tinyUrl));

describe('the demo content', () => {
  it('has the requested size and start date', () => {
    const { session, speaker, exhibitor } = fair.entities;
    // Three sessions are outside the programme: a night walk, a dinner by invitation, and an exhibition.
    expect([session?.length, speaker?.length, exhibitor?.length]).toEqual([63, 40, 30]);
    expect(fair.detail.startDate).toBe('2026-05-05T09:00:00');
    // The three sessions outside the programme come on top of the requested number, hence 5003.
    // Counting distinct ids also catches duplicates that would appear only at this scale.
    const large = createDemoPlatform({ baseUrl, today, sessions: 5000, speakers: 3000, exhibitors: 2000 });
    const { entities } = large.events[0]!;
    expect([entities.session, entities.speaker, entities.exhibitor].map((all) => idsOf(all).size)).toEqual([
      5003, 3000, 2000,
    ]);
  });

  it('is the same for the same options', () => {
    // Comparing the JSON makes the order of keys and records count too.
    expect(JSON.stringify(createDemoPlatform({ baseUrl, today }))).toBe(JSON.stringify(platform));
  });

  it('has every text in both languages', () => {
    const incomplete = [...objects(platform)].filter((text) => {
      if (!('en' in text || 'fr' in text)) return false;
      // Strings must be filled in for both languages, so `{ en: 'Stand', fr: '' }` is incomplete.
      // For other values, such as nested objects, it is enough that both keys exist.
      return typeof (text.en ?? text.fr) === 'string'
        ? !(text.en && text.fr)
        : !('en' in text && 'fr' in text);
    });
    expect(incomplete).toEqual([]);
  });

  it.each([fair, council])(
    'gives each record of $detail.tinyUrl an id of its own',
    ({ entities, templates }) => {
      // Ids need to be unique within a kind; the templates are checked as one more kind.
      for (const [kind, records] of Object.entries({ ...entities, templates })) {
        expect(idsOf(records).size, kind).toBe(records.length);
        expect(
          records.filter(({ id }) => !guid.test(id)),
          kind,
        ).toEqual([]);
      }
    },
  );

  it.each([fair, council])('has no dangling references in $detail.tinyUrl', ({ entities }) => {
    // Properties that hold lists of stubs, with the kind of record that each stub must point to.
    const relations: Record<string, string> = {
      sessions: 'session',
      speakers: 'speaker',
      exhibitors: 'exhibitor',
      eventThemes: 'eventtheme',
      participants: 'person',
      meetingPersons: 'person',
    };
    // Properties that hold a single id. Null or empty ones are skipped, as a reference may be
    // optional.
    const singles: Record<string, string> = {
      personId: 'person',
      targetPersonId: 'person',
      sessionId: 'session',
      exhibitorId: 'exhibitor',
      exhibitorAccountId: 'exhibitor/account',
      discussionThreadId: 'discussionthread',
      eventThemeId: 'eventtheme',
    };
    const known = Object.fromEntries(
      Object.entries(entities).map(([kind, records]) => [kind, idsOf(records)]),
    );
    // A stub's `personId` wins over its `id`, because a meeting's participant has an id of its
    // own, while a discussion's participant has just the person's id.
    const dangling = [...objects(Object.values(entities))].flatMap((record) => [
      ...Object.entries(singles)
        .filter(([property, kind]) => record[property] && !known[kind]?.has(String(record[property])))
        .map(([property]) => `${property} ${record[property]}`),
      ...Object.entries(relations).flatMap(([property, kind]) =>
        (Array.isArray(record[property]) ? (record[property] as Entity[]) : [])
          .filter((stub) => !known[kind]?.has(String(stub.personId ?? stub.id)))
          .map((stub) => `${property} ${stub.id}`),
      ),
    ]);
    expect(dangling).toEqual([]);
  });

  it('puts nobody on two stages at once', () => {
    // One string for each speaker and start time. A speaker with two sessions that start together
    // yields the same string twice, which makes the set smaller than the list.
    const seats = fair.entities.session!.flatMap((session) =>
      (session.speakers as Entity[]).map(
        ({ id }) => `${id} ${(session.timeslots as { startDate: string }[])[0]!.startDate}`,
      ),
    );
    expect(new Set(seats).size).toBe(seats.length);
  });

  it('links to pages, records, item templates and pictures that exist', () => {
    // Targets that are accepted although no page template needs to have that name.
    const aliases = new Set([
      'rootwebsitehome',
      'home',
      'messageswall',
      'unregister',
      'unsuscribenotifications',
    ]);
    const broken = [
      ...platform.events.map(({ entities, templates }) => ({ entities, templates })),
      ...platform.websites.map(({ templates }) => ({ entities: {} as EventData['entities'], templates })),
    ].flatMap(({ entities, templates }) => {
      const pages = named(templates, 'page');
      const contentPages = named(templates, 'contentpage');
      const registrations = named(templates, 'registration');
      const items = named(templates, 'template');
      const resolves = (target: string) => {
        // Both `speaker:ID` and `speaker/ID` split into a kind and an id; `home` gives a kind
        // alone.
        const [kind = '', id] = target.split(/[:/]/);
        // The workspace's links are built from its pages.
        if (kind === 'partnerwrk') return true;
        // Whatever follows `me` is ignored, so `me/agenda` needs just the page `me`.
        if (kind === 'me') return pages.has(kind);
        return id ? idsOf(entities[kind]).has(id) : pages.has(target) || aliases.has(target);
      };
      return [...objects(templates.map(({ config }) => config))].flatMap((config) => {
        const link = (config.$link ?? config.link) as Record<string, unknown> | undefined;
        // Each check yields a falsy value when the link is fine and the broken name otherwise, so
        // the filter leaves the names to report.
        return [
          link?.target && !resolves(String(link.target)) && link.target,
          link?.registration && !registrations.has(String(link.registration)) && link.registration,
          link?.content && !contentPages.has(String(link.content)) && link.content,
          typeof config.page === 'string' && !contentPages.has(config.page) && config.page,
          // A binding has a target, and its template is a text.
          typeof config.template === 'string' &&
            !config.target &&
            !items.has(config.template) &&
            config.template,
        ].filter(Boolean);
      });
    });
    expect(broken).toEqual([]);

    const urls = JSON.stringify([platform.events, platform.websites]).match(
      /http:\/\/localhost:8080\/media\/[^"\\]+/g,
    );
    // What follows the media prefix is the file's key. Without a single match `urls` is null,
    // `missing` is undefined, and the expectation fails.
    const missing = urls?.filter((url) => !platform.media.has(url.slice(`${baseUrl}/media/`.length)));
    expect(missing).toEqual([]);
  });

  it('uses only icons that templates may use', () => {
    const icons = new Set([...startupNames, ...deferredNames]);
    const names = [...JSON.stringify(platform.events).matchAll(/"velmar-([a-z\d-]+)"/g)].map(
      ([, name]) => name,
    );
    // Guards the next check, which would pass on an empty list if the pattern stopped matching.
    expect(names.length).toBeGreaterThan(0);
    expect(names.filter((name) => !icons.has(name!))).toEqual([]);
  });
});
