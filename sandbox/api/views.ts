import type { Entity } from '../model.ts';
import { type EntityQuery, runEntityQuery } from '../query.ts';
import { type ApiCall, ApiError } from '../routes.ts';
import type { EventStore } from '../store.ts';

/** Shapes stored records for responses: fills in relations and removes other people's private fields. */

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

/** What people show of themselves. All else, such as their mail and the answers of their registration, is theirs. */
const publicFields = new Set([
  'id',
  'lastUpdate',
  'firstname',
  'lastname',
  'company',
  'jobTitle',
  'function',
  'country',
  'photo',
  'biography',
  'pitch',
  'sector',
  'spokenLanguages',
  'website',
  'linkedin',
  'kinds',
  'isRegistered',
  'allowNetworking',
]);

/** A person as other attendees read them. */
export function publicPerson(person: Entity | undefined): Entity | null {
  if (!person) return null;
  const fields = Object.entries(person).filter(([key]) => publicFields.has(key));
  return { ...Object.fromEntries(fields), id: person.id };
}

/** A person as an exhibitor's staff reads its team, leads, guests and meetings. */
export const knownPerson = (person: Entity | undefined): Entity | null =>
  person ? { ...publicPerson(person), id: person.id, mail: person.mail } : null;

/** Adds the person for `personId` (and `targetPersonId`) to the record. */
export function withPeople(event: EventStore, record: Entity, view = publicPerson): Entity {
  const result = { ...record };
  for (const [key, name] of [
    ['personId', 'person'],
    ['targetPersonId', 'targetPerson'],
  ] as const) {
    const id = record[key];
    if (id !== undefined) result[name] = view(event.get('person', typeof id === 'string' ? id : null));
  }
  return result;
}

/** The fields of a related record that are included; its long texts would make up most of a sync. */
const summaryFields = [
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

function summaryOf(record: Entity): Record<string, unknown> {
  const summary: Record<string, unknown> = {};
  for (const key of summaryFields) if (record[key] !== undefined) summary[key] = record[key];
  return summary;
}

/** Replaces the `{id}` stubs of each requested relation with summaries of the records. */
export function expanded(event: EventStore, record: Entity, expands: string[], view = publicPerson): Entity {
  const result = withPeople(event, record, view);
  for (const name of expands) {
    const kind = relations[name];
    const stubs = record[name];
    if (!kind || !stubs) continue;
    const full = (stub: unknown) => {
      const found = event.get(kind, idOf(stub));
      return found ? summaryOf(found) : stub;
    };
    result[name] = Array.isArray(stubs) ? stubs.map(full) : full(stubs);
  }
  return result;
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

/** The path's `personId`, which must be the caller's. */
export function ownId({ params, me }: ApiCall): string {
  if (params.personId !== me.id) throw new ApiError(403, 'This belongs to another person.');
  return me.id;
}

/** A handler that runs the query in the request body against the given list. */
export const queryHandler = (list: (call: ApiCall) => unknown[]) => (call: ApiCall) =>
  runEntityQuery(list(call), call.body as EntityQuery | null);

export const nameOf = (person: Entity) => `${person.firstname ?? ''} ${person.lastname ?? ''}`.trim();

export const isSameMail = (one: unknown, other: unknown) =>
  String(one).toLowerCase() === String(other).toLowerCase();

export const personWithMail = (event: EventStore, mail: unknown): Entity | undefined =>
  event.all('person').find((person) => isSameMail(person.mail, mail));
