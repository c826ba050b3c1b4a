import type { Bag } from '../text.ts';
import { type Bloc, bloc, type Config, content, titled } from './parts.ts';

/** A bloc with one teaser under a title. `more` adds to the content: actions, a style sheet, sign-in rules … */
export const teaser = (id: string, type: string, title: Bag, properties: Config, more: Config = {}): Bloc =>
  bloc(id, [content(`${id}-list`, type, properties, { ...titled(title), ...more })]);

export const idsOf = (records: { id: string }[]): string[] => records.map(({ id }) => id);

export const sortBy = (propName: string) => ({ sort: { propName } });
