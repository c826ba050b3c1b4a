/** Lists whose records are embedded in the page, so the built-in items bloc renders them without a feature module. */
import type { Entity } from '../../model.ts';
import type { Session } from '../programme.ts';
import { type Config, type Content, content } from './parts.ts';

/** Caps embedded lists, so that pages stay small in very large events. */
const MAX_ITEMS = 60;

interface ListOptions<T> extends Config {
  /** Overrides the default item template of the kind. */
  template?: string;
  /** The relation to filter by: on a detail page, only the items related to the page's record are listed. */
  owners?: keyof T;
  /** Display properties other than a plain list, such as a carousel or a timeline. */
  display?: Config | undefined;
}

const listOf =
  <T extends Entity>(
    kind: string,
    properties: (keyof T)[],
    link = (id: string): Config => ({ target: `${kind}:${id}` }),
  ) =>
  (
    id: string,
    records: T[],
    { template = `${kind}item`, owners, display, ...frame }: ListOptions<T> = {},
  ): Content => {
    const items = records.slice(0, MAX_ITEMS).map((record) => ({
      id: record.id,
      ...Object.fromEntries(properties.map((property) => [property, record[property]])),
      // The filter compares these ids with the id of the page's entity.
      ...(owners ? { entity: { id: (record[owners] as Entity[]).map((owner) => owner.id) } } : {}),
      $link: link(record.id),
    }));
    const filter = owners ? { filterexprBinding: { fields: [{ name: 'entity.id', op: 'contains' }] } } : {};
    return content(id, 'itemslist', { template, items, ...filter, ...display }, frame);
  };

export const sessionList = listOf<Session>('session', ['title', 'theme', 'kicker', 'speakers', 'timeslots']);
