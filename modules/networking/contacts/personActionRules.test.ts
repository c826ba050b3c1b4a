/*
 * Checks the rules for a person's buttons as one table, without rendering anything. Each row gives
 * a case and the names expected in four places: the body without a footer, the body beside a
 * footer, the footer, and the item in a list. Putting them side by side shows that an action
 * leaving the body turns up in the footer.
 */
import { expect, it } from 'vitest';
import type { ContactRequestStatus, Person } from '#app/types/records.ts';
import { getFooterActions, getItemActions, getPersonControls, type Situation } from './personActionRules.ts';

/**
 * A case lists just what differs from the defaults in `situation`.
 */
interface Case {
  user?: Partial<Person>;
  person?: Partial<Person>;
  received?: ContactRequestStatus;
  sent?: ContactRequestStatus;
  isRecommanded?: boolean;
}

/**
 * By default both people consent, the user's kind is allowed and no request exists, so the empty
 * case is a plain stranger. The overrides are spread last to win over these defaults.
 */
const situation = ({ user, person, received, sent, isRecommanded = false }: Case): Situation => ({
  networking: { hasNetworking: true, allowedPersonKinds: ['attendee'] },
  user: { id: 'me', allowNetworking: true, kinds: ['attendee'], ...user },
  person: { id: 'other', allowNetworking: true, ...person },
  relation: {
    isRecommanded,
    received: received && { status: received },
    sent: sent && { status: sent },
    isNetworking: [received, sent].includes('Accepted'),
  },
});

// biome-ignore format: a table
it.each<[Case, body: string, bodyBesideFooter: string, footer: string, item: string]>([
  [{}, 'request', '', 'request', 'request'],
  [{ isRecommanded: true }, 'request ignore', '', 'request ignore', 'request ignore'],
  [{ person: { allowNetworking: false } }, '', '', '', 'request'],
  [{ person: { id: 'me' } }, 'myProfile', '', '', ''],
  [{ user: { allowNetworking: null } }, 'optIn', 'optIn', '', ''],
  [{ user: { allowNetworking: false }, person: { id: 'me' } }, 'myProfile optIn', 'myProfile optIn', '', ''],
  [{ user: { kinds: ['press'] } }, '', '', '', ''],
  [{ user: { kinds: ['press'] }, person: { id: 'me' } }, 'myProfile', 'myProfile', '', ''],
  [{ received: 'Requested' }, 'invitedby', 'invitedby', 'accept decline', ''],
  [{ received: 'Declined' }, 'declined', 'declined', '', ''],
  [{ sent: 'Requested' }, 'pending', 'pending', '', ''],
  [{ sent: 'Declined' }, 'declinedby', 'declinedby', '', ''],
  [{ sent: 'Exclude' }, '', '', '', ''],
  [{ sent: 'Accepted' }, 'message meeting', '', 'message meeting', 'message meeting'],
  [{ received: 'Requested', sent: 'Accepted' }, 'invitedby meeting', 'invitedby', 'message meeting', 'message meeting'],
])('%j offers "%s"', (given, ...expected) => {
  // In the last row the received request decides the card, so the body says `invitedby`, but the
  // accepted one already makes them contacts, so the footer offers message and meeting instead of
  // the answers.
  const now = situation(given);
  // This order must match the columns of the table.
  const offered = [getPersonControls(now, false), getPersonControls(now, true), getFooterActions(now), getItemActions(now)];
  expect(offered.map((names) => names.join(' '))).toEqual(expected);
});
