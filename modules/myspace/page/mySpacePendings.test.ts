// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { openApp } from '#app/testing/renderInApp.tsx';
import { getMySpacePendings } from './mySpacePendings.ts';

/**
 * Numbers the ids from zero, as in i0, i1 and i2. The record is spread last, so its fields win
 * over the generated ones.
 */
const many = <T>(count: number, prefix: string, record: T) =>
  Array.from({ length: count }, (_, index) => ({ id: prefix + index, personId: prefix + index, ...record }));

/**
 * Opens the app with the wanted numbers of records, plus some that must not count: an invitation
 * from nobody, a read thread, and meetings that are answered, sent, ownerless or accepted. Of the
 * eight meetings, four are received requests.
 */
async function userWith(invitations: number, recommendations: number, allowNetworking = true) {
  const id = crypto.randomUUID();
  const requested = { status: 'Requested' as const };
  const ownedBy = (personId: string, own: 'Requested' | 'Accepted' = 'Requested') => ({
    meetingPersons: [
      { id: 'owner', personId, isOwner: true },
      { id: 'mine', personId: id, status: own },
    ],
  });
  const { store } = await openApp({
    user: { id, allowNetworking },
    userData: {
      receivedContactRequests: [
        ...many(invitations, 'i', { ...requested, person: { id: 'bo' } }),
        { id: 'of-nobody', ...requested },
      ],
      contactRecommandations: many(recommendations, 'r', {}),
      discussionThreads: [{ id: 't1', hasUnread: true }, { id: 't2' }],
      meetings: [
        ...many(4, 'm', { ...requested, ...ownedBy('bo') }),
        { id: 'answered', ...requested, ...ownedBy('bo', 'Accepted') },
        { id: 'sent', ...requested, ...ownedBy(id) },
        { id: 'ownerless', ...requested },
        { id: 'accepted', status: 'Accepted', ...ownedBy('bo') },
      ],
    },
  });
  return store.getState().user;
}

/**
 * Lists the meetings once, as the html module does not count. Used for two tabs, it lists them
 * twice.
 */
const tab = { id: 't', link: 't', modules: [{ type: 'networking.meetings' }, { type: 'html' }] };

// Three invitations and two recommendations make 5. Showing meetings in networking adds the four
// requests for 9, and an agenda without tabs lists them once. Two tabs double that to 8.
test.each([
  [{}, 5, 0],
  [{ networking: { showMeetings: true }, agenda: { enabled: true } }, 9, 4],
  [{ agenda: { enabled: true, tabs: [tab, tab] } }, 5, 8],
])(
  'received meeting requests count where %j lists them',
  async (properties, pendingNetworking, pendingAgendas) => {
    expect(getMySpacePendings(await userWith(3, 2), properties)).toMatchObject({
      pendingMessages: 1,
      pendingNetworking,
      pendingAgendas,
    });
  },
);

// The parts are capped at 99 and 20, and their sum of 119 is capped again.
test('counters are capped', async () => {
  expect(getMySpacePendings(await userWith(150, 30))).toMatchObject({
    pendingInvitations: 99,
    pendingRecommandations: 20,
    pendingNetworking: 99,
  });
});

// The set collapses equal values, so it equals the set of 0 only if every counter is 0.
test('nothing counts without consent', async () => {
  expect(new Set(Object.values(getMySpacePendings(await userWith(3, 2, false))))).toEqual(new Set([0]));
});
