/** What the user can do with a person, depending on the consent of both and on the requests between them. */

import { sameId } from '#app/helpers/records/ids.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { ContactRequestStatus, NetworkingConfiguration, Person } from '#app/types/records.ts';
import { getContactRequest, type Relation } from '../shared/networkingHelpers.ts';
import { checkIfNetworkingAllowed } from '../shared/preferences/networkingPreferenceHelpers.ts';

export interface Situation {
  networking: NetworkingConfiguration | undefined;
  user: Person;
  person: Person;
  relation: Relation;
}

export type Operation = 'request' | 'ignore' | 'accept' | 'decline' | 'message' | 'meeting' | 'myProfile';

export type PersonButton = Exclude<Operation, 'accept' | 'decline'>;
export type PersonCard = 'optIn' | 'invitedby' | 'declined' | 'pending' | 'declinedby';
export type FooterAction = Exclude<Operation, 'myProfile'>;

type ByStatus = Partial<Record<ContactRequestStatus, PersonCard | 'message'>>;

const whenReceived: ByStatus = { Requested: 'invitedby', Accepted: 'message', Declined: 'declined' };
const whenSent: ByStatus = { Requested: 'pending', Accepted: 'message', Declined: 'declinedby' };

const withStranger = ({ isRecommanded }: Relation): ('request' | 'ignore')[] =>
  isRecommanded ? ['request', 'ignore'] : ['request'];

const movesToFooter = new Set<string>(['request', 'ignore', 'message', 'meeting']);

/** The buttons and cards in the body of a person's detail. */
export function getPersonControls(
  { networking, user, person, relation }: Situation,
  hasFooter: boolean,
): (PersonButton | PersonCard)[] {
  const own = sameId(person.id, user.id) ? (['myProfile'] as const) : [];
  if (!checkIfNetworkingAllowed(networking, user, false)) return [...own];
  if (user.allowNetworking !== true) return [...own, 'optIn'];
  if (own.length > 0) return hasFooter ? [] : [...own];

  const { received, sent, isNetworking } = relation;
  const controls: (PersonButton | PersonCard)[] = [];
  const ofRequest = received ? whenReceived[received.status] : sent && whenSent[sent.status];
  if (ofRequest) controls.push(ofRequest);
  if (!received && !sent && person.allowNetworking) controls.push(...withStranger(relation));
  if (isNetworking) controls.push('meeting');
  return controls.filter((control) => !hasFooter || !movesToFooter.has(control));
}

/** The buttons on a person's item in a list. */
export function getItemActions({ networking, user, person, relation }: Situation) {
  if (sameId(person.id, user.id) || !checkIfNetworkingAllowed(networking, user)) return [];
  if (relation.isNetworking) return ['message', 'meeting'] as const;
  return relation.received || relation.sent ? [] : withStranger(relation);
}

/** The actions in the footer of a person's detail: those of an item, and the answers to an invitation. */
export function getFooterActions(situation: Situation): readonly FooterAction[] {
  const { networking, user, person, relation } = situation;
  if (!person.allowNetworking || !checkIfNetworkingAllowed(networking, user)) return [];
  const isInvited = !relation.isNetworking && relation.received?.status === 'Requested';
  return isInvited ? ['accept', 'decline'] : getItemActions(situation);
}

/** The id of the person recommended after this one. The list wraps around. */
export function getNextRecommandation(data: UserRepository, personId: string): string | undefined {
  const ids = data.contactRecommandations.data.map(({ id }) => id);
  const index = getContactRequest(data, personId) ? -1 : ids.findIndex((id) => sameId(id, personId));
  const next = ids[(index + 1) % ids.length];
  return sameId(next, personId) ? undefined : next;
}
