import { randomUUID } from 'node:crypto';
import type { Entity, EventData, Platform } from './model.ts';

interface Collection {
  records: Map<string, Entity>;
  removed: { id: string; at: string }[];
}

/** One event's records at run time. Records are immutable: a change replaces the whole record. */
export interface EventStore extends Pick<EventData, 'detail' | 'templates' | 'fieldTemplates'> {
  all(kind: string): Entity[];
  get(kind: string, id: string | null | undefined): Entity | undefined;
  /** Inserts a record or merges `changes` into the one with its id, and timestamps it for "since" queries. */
  put(kind: string, changes: Partial<Entity>): Entity;
  remove(kind: string, id: string): void;
  removedSince(kind: string, since: string): { id: string }[];
}

/** Local wall-clock text without offset, as the records' own dates are written. */
export function localDateText(date = new Date()): string {
  const pad = (value: number, length = 2) => String(value).padStart(length, '0');
  const day = `${date.getFullYear()}-${pad(date.getMonth() + 1)}-${pad(date.getDate())}`;
  const time = `${pad(date.getHours())}:${pad(date.getMinutes())}:${pad(date.getSeconds())}`;
  return `${day}T${time}.${pad(date.getMilliseconds(), 3)}`;
}

/** Ids and tiny URLs are case-insensitive. */
const keyOf = (id: string): string => id.toLowerCase();

/** The timestamp fields that the different "since" queries filter on. */
const datesOf = (changed: Date) => ({
  validFrom: localDateText(changed),
  lastUpdate: changed.toISOString(),
  lastUpdateDate: localDateText(changed),
});

/**
 * Dates the records a millisecond apart, just before now, so that a browser with data from an earlier run syncs
 * everything again. "Since" queries have one-second precision: only the last record is in the current second,
 * so the syncs after the first don't fetch the others again.
 */
function withDates<T>(records: T[]): T[] {
  const newest = new Date().setMilliseconds(0);
  return records.map((record, index) => ({
    ...record,
    ...datesOf(new Date(newest - (records.length - 1 - index))),
  }));
}

export function createEventStore(data: EventData): EventStore {
  const collections = new Map<string, Collection>();
  const collection = (kind: string): Collection => {
    let found = collections.get(kind);
    if (!found) {
      found = { records: new Map(), removed: [] };
      collections.set(kind, found);
    }
    return found;
  };
  for (const [kind, records] of Object.entries(data.entities)) {
    const { records: byId } = collection(kind);
    for (const record of withDates(records)) byId.set(keyOf(record.id), record);
  }

  return {
    detail: data.detail,
    templates: withDates(data.templates),
    fieldTemplates: data.fieldTemplates,
    all: (kind) => [...collection(kind).records.values()],
    get: (kind, id) => (id ? collection(kind).records.get(keyOf(id)) : undefined),
    put(kind, changes) {
      const { records } = collection(kind);
      const key = keyOf(changes.id ?? randomUUID());
      const known = records.get(key);
      const id = known?.id ?? changes.id ?? key;
      const record: Entity = { ...known, ...changes, id, ...datesOf(new Date()) };
      records.set(key, record);
      return record;
    },
    remove(kind, id) {
      const { records, removed } = collection(kind);
      if (records.delete(keyOf(id))) removed.push({ id, at: localDateText() });
    },
    removedSince: (kind, since) =>
      collection(kind)
        .removed.filter(({ at }) => at >= since)
        .map(({ id }) => ({ id })),
  };
}

export interface PlatformStore extends Pick<Platform, 'customerId' | 'websites' | 'accounts'> {
  events: EventStore[];
  /** By id or by tiny URL. */
  event(key: string): EventStore | undefined;
}

export function createPlatformStore(platform: Platform): PlatformStore {
  const events = platform.events.map(createEventStore);
  const byKey = new Map(
    events.flatMap((event) => [
      [keyOf(event.detail.id), event],
      [keyOf(event.detail.tinyUrl), event],
    ]),
  );
  return {
    customerId: platform.customerId,
    websites: platform.websites,
    accounts: [...platform.accounts],
    events,
    event: (key) => byKey.get(keyOf(key)),
  };
}
