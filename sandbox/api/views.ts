import type { Entity } from '../model.ts';
import { answerEntityQuery, type EntityQuery } from '../query.ts';
import type { ApiCall } from '../routes.ts';
import type { EventStore } from '../store.ts';

/** How stored records leave the APIs: relations filled in, and nothing of others that is theirs alone. */

const relations: Record<string, string> = {
  sessions: 'session',
  speakers: 'speaker',
  exhibitors: 'exhibitor',
  exhibitor: 'exhibitor',
  eventThemes: 'eventtheme',
  exhibitorAccounts: 'exhibitor/account',
};

const idOf = (stub: unknown): string | undefined =>
  typeof stub === 'object' && stub !== null && 'id' in stub && typeof stub.id === 'string'
    ? stub.id
    : undefined;

export function publicPerson(person: Entity | undefined): Entity | null {
  if (!person) return null;
  const { preferences, notificationPreferences, badgeId, sessions, ...shown } = person;
  return shown;
}

/** Puts the person behind `personId` (and `targetPersonId`) into the record. */
export function withPeople(event: EventStore, record: Entity): Entity {
  const drawn = { ...record };
  for (const [key, name] of [
    ['personId', 'person'],
    ['targetPersonId', 'targetPerson'],
  ] as const) {
    const id = record[key];
    if (id !== undefined) drawn[name] = publicPerson(event.get('person', typeof id === 'string' ? id : null));
  }
  return drawn;
}

/** What names a record where another one refers to it; its long texts would make up most of a sync. */
const naming = [
  'id',
  'title',
  'name',
  'firstname',
  'lastname',
  'company',
  'jobTitle',
  'photo',
  'picture',
  'logo',
];

function named(record: Entity): Record<string, unknown> {
  const brief: Record<string, unknown> = {};
  for (const key of naming) if (record[key] !== undefined) brief[key] = record[key];
  return brief;
}

/** Puts names to the stubs of each asked relation. */
export function expanded(event: EventStore, record: Entity, expands: string[]): Entity {
  const drawn = withPeople(event, record);
  for (const name of expands) {
    const kind = relations[name];
    const stubs = record[name];
    if (!kind || !stubs) continue;
    const full = (stub: unknown) => {
      const found = event.get(kind, idOf(stub));
      return found ? named(found) : stub;
    };
    drawn[name] = Array.isArray(stubs) ? stubs.map(full) : full(stubs);
  }
  return drawn;
}

export function accountsOf(event: EventStore, personId: string): Entity[] {
  return event
    .all('exhibitor/account')
    .filter((account) => account.personId === personId)
    .map((account) => {
      const { sessions, eventThemes, ...exhibitor } = event.get('exhibitor', String(account.exhibitorId)) ?? {
        id: String(account.exhibitorId),
      };
      return { ...account, exhibitor: { badgeQuotaInfos: [], ...exhibitor } };
    });
}

/** Answers the query in a call's body from the given list. */
export const answerQuery = (list: (call: ApiCall) => unknown[]) => (call: ApiCall) =>
  answerEntityQuery(list(call), call.body as EntityQuery | null);
