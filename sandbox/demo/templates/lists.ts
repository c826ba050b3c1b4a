/** Lists of records, written into the pages as items: the built-in items bloc shows them without any feature module. */
import type { Entity } from '../../model.ts';
import type { Exhibitor } from '../exhibitors.ts';
import type { Person } from '../people.ts';
import type { EventTheme, Session } from '../programme.ts';
import { type Config, type Content, content } from './parts.ts';

/** Pages stay light in events of thousands: a list holds this many at most. */
const LONGEST = 60;

interface ListOptions<T> extends Config {
  /** Another item template than the kind's own. */
  template?: string;
  /** The member with the records that an item belongs to: on the page of one of them, only its own items show. */
  owners?: keyof T;
  /** How the items stand where a plain list won't do: as a carousel, as a timeline. */
  display?: Config | undefined;
}

const listOf =
  <T extends Entity>(
    kind: string,
    members: (keyof T)[],
    link = (id: string): Config => ({ target: `${kind}:${id}` }),
  ) =>
  (
    id: string,
    records: T[],
    { template = `${kind}item`, owners, display, ...frame }: ListOptions<T> = {},
  ): Content => {
    const items = records.slice(0, LONGEST).map((record) => ({
      id: record.id,
      ...Object.fromEntries(members.map((member) => [member, record[member]])),
      // The filter compares what stands here with the page entity's own id.
      ...(owners ? { entity: { id: (record[owners] as Entity[]).map((owner) => owner.id) } } : {}),
      $link: link(record.id),
    }));
    const filter = owners ? { filterexprBinding: { fields: [{ name: 'entity.id', op: 'contains' }] } } : {};
    return content(id, 'itemslist', { template, items, ...filter, ...display }, frame);
  };

export const sessionList = listOf<Session>('session', ['title', 'theme', 'kicker', 'byline', 'timeslots']);
export const speakerList = listOf<Person>('speaker', [
  'firstname',
  'lastname',
  'jobTitle',
  'company',
  'photo',
]);
export const exhibitorList = listOf<Exhibitor>('exhibitor', ['name', 'tagline', 'logo', 'stand']);
export const themeList = listOf<EventTheme>(
  'eventtheme',
  ['key', 'title', 'description', 'picture'],
  (id) => ({
    target: 'eventthemedetail',
    detail: [id],
  }),
);
