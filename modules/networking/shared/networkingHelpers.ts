/** Reads the user's networking records: recommendations, contact requests and contacts. */
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import type { EventRepository, UserRepository } from '#app/types/database.ts';
import type {
  ContactRecommandation,
  ContactRequest,
  ContactRequestStatus,
  Person,
} from '#app/types/records.ts';
import type { UserState } from '#app/types/state.ts';
import type { Label } from '#app/types/texts.ts';

/** The most recommendations that a list shows or a counter counts. */
export const nbRecosToShow = 20;

/** What links the user to a person. */
export interface Relation {
  isRecommanded: boolean;
  received: ContactRequest | undefined;
  sent: ContactRequest | undefined;
  /** Either request has been accepted. */
  isNetworking: boolean;
}

/** Without those whose sender no longer exists: nobody is left to answer. */
export const receivedRequests = (data: UserRepository, status: ContactRequestStatus): ContactRequest[] =>
  data.receivedContactRequests.data.filter((request) => request.status === status && request.person);

export const sentRequests = (data: UserRepository, status: ContactRequestStatus): ContactRequest[] =>
  data.sendedContactRequests.data.filter((request) => request.status === status && request.targetPerson);

const isAccepted = (request: ContactRequest | undefined) => request?.status === 'Accepted';

export function getRelation(data: UserRepository, personId: string): Relation {
  const received = data.receivedContactRequests.findOne({ personId });
  const sent = data.sendedContactRequests.findOne({ targetPersonId: personId });
  return {
    isRecommanded: Boolean(data.contactRecommandations.findOne({ id: personId })),
    received,
    sent,
    isNetworking: isAccepted(received) || isAccepted(sent),
  };
}

/** The received request, else the sent one, in any status. */
export function getContactRequest(data: UserRepository, personId: string): ContactRequest | null {
  const { received, sent } = getRelation(data, personId);
  return received ?? sent ?? null;
}

/** The recommended people that the user has no request with, best first. Null if nobody is recommended at all. */
export function getRecommandations({
  currentUser,
}: Pick<UserState, 'currentUser'>): ContactRecommandation[] | null {
  const data = currentUser?.data;
  if (!data?.contactRecommandations.count()) return null;
  return data.contactRecommandations.data
    .filter(({ id }) => !getContactRequest(data, id))
    .sort((a, b) => (b.score ?? 0) - (a.score ?? 0));
}

/** The people to show in a list of recommendations, best first. */
export const getRecommendedPeople = (user: Pick<UserState, 'currentUser'>): Person[] =>
  (getRecommandations(user) ?? []).slice(0, nbRecosToShow).flatMap(({ person }) => person ?? []);

/** The other party of each accepted request, by last name. Null for a visitor. */
export function getContacts({ currentUser }: Pick<UserState, 'currentUser'>): Person[] | null {
  const data = currentUser?.data;
  if (!data) return null;
  const contacts = new Map<string, Person>();
  for (const person of [
    ...data.receivedContactRequests.data.filter(isAccepted).map(({ person }) => person),
    ...data.sendedContactRequests.data.filter(isAccepted).map(({ targetPerson }) => targetPerson),
  ]) {
    if (person && !contacts.has(person.id)) contacts.set(person.id, person);
  }
  const { compare } = new Intl.Collator();
  return [...contacts.values()].sort((a, b) => compare(a.lastname ?? '', b.lastname ?? ''));
}

/** The labels of the event's job titles, by key. */
export type JobTitles = ReadonlyMap<string, Label | undefined>;

export function jobTitles(data: EventRepository | null | undefined): JobTitles | undefined {
  const record =
    data?.fieldtemplates.data.find(({ entity, entityName }) => [entity, entityName].includes('Registered')) ??
    findFieldTemplate(data, 'Person');
  const field = record?.template.fields?.find(({ key }) => key === 'function');
  return field && new Map(field.valuesList?.map(({ key, labels }) => [key, labels]));
}
