/** Lists of records, written into the pages as items: the built-in items bloc shows them without any feature module. */
import type { Entity } from '../../model.ts';
import type { Exhibitor } from '../exhibitors.ts';
import type { Person } from '../people.ts';
import type { EventTheme, Session } from '../programme.ts';
import { type Config, type Content, content } from './parts.ts';

/** Pages stay light in events of thousands: a list shows this many at most. */
const LONGEST = 60;

const linked = <T extends Entity>(kind: string, record: T, members: (keyof T)[]): Config => ({
  id: record.id,
  ...Object.fromEntries(members.map((member) => [member, record[member]])),
  $link: { target: `${kind}:${record.id}` },
});

const sessionMembers: (keyof Session)[] = ['title', 'theme', 'kicker', 'byline', 'timeslots'];
const speakerMembers: (keyof Person)[] = ['firstname', 'lastname', 'jobTitle', 'company', 'photo'];
const exhibitorMembers: (keyof Exhibitor)[] = ['name', 'tagline', 'logo', 'stand'];
const themeMembers: (keyof EventTheme)[] = ['key', 'title', 'description', 'picture'];

const list = (
  id: string,
  template: string,
  items: Config[],
  more: Config = {},
  properties: Config = {},
): Content => content(id, 'itemslist', { template, items: items.slice(0, LONGEST), ...properties }, more);

export const sessionList = (id: string, sessions: Session[], more?: Config, properties?: Config) =>
  list(
    id,
    'sessionitem',
    sessions.map((session) => linked('session', session, sessionMembers)),
    more,
    properties,
  );

export const speakerList = (id: string, speakers: Person[], more?: Config, properties?: Config) =>
  list(
    id,
    'speakeritem',
    speakers.map((speaker) => linked('speaker', speaker, speakerMembers)),
    more,
    properties,
  );

export const exhibitorList = (id: string, exhibitors: Exhibitor[], more?: Config, properties?: Config) =>
  list(
    id,
    'exhibitoritem',
    exhibitors.map((exhibitor) => linked('exhibitor', exhibitor, exhibitorMembers)),
    more,
    properties,
  );

export const themeList = (id: string, themes: EventTheme[], more?: Config, properties?: Config) =>
  list(
    id,
    'eventthemeitem',
    themes.map((theme) => ({
      ...linked('eventtheme', theme, themeMembers),
      $link: { target: 'eventthemedetail', detail: [theme.id] },
    })),
    more,
    properties,
  );

/**
 * Keeps the items that belong to the page's entity. Each item carries the ids of the records that it
 * belongs to in the place where the filter looks for the page entity's own id.
 */
export function belonging<T extends Entity>(contentOf: Content, records: T[], relation: keyof T): Content {
  const owners = new Map(
    records.map((record) => [record.id, (record[relation] as { id: string }[]).map(({ id }) => id)]),
  );
  const properties = contentOf.properties as { items: Config[] };
  return {
    ...contentOf,
    properties: {
      ...properties,
      items: properties.items.map((item) => ({ ...item, entity: { id: owners.get(String(item.id)) } })),
      filterexprBinding: { fields: [{ name: 'entity.id', op: 'contains' }] },
    },
  };
}
