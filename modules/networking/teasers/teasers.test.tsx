// @vitest-environment jsdom
import '../module.networkingteasers.ts';
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { click, textsOf } from '#app/testing/interactions.ts';
import { openApp, renderBloc, renderInApp } from '#app/testing/renderInApp.tsx';
import type { Person } from '#app/types/records.ts';
import { PersonPreferences } from '../shared/preferences/PersonPreferences.tsx';
import { getComingAgendaItems } from './getComingAgendaItems.ts';

const event = { configuration: { networking: { hasNetworking: true } } };
/**
 * Dates are relative to the moment of the run, so the tests don't depend on the calendar. An hour
 * is 3,600,000 milliseconds.
 */
const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString();
/**
 * Each slot lasts one hour: slot(-3) ended two hours ago, while slot(-0.5) began half an hour ago
 * and has another half hour to go.
 */
const slot = (hours: number) => ({ startDate: inHours(hours), endDate: inHours(hours + 1) });

// The sessions come in pairs that differ in one rule. "running" and "started" have the same slot,
// but only the one for all attendees stays after its start. "by invitation" and "own talk" ask for
// the same kind, but the user speaks at the second. "added too" is both added and for all
// attendees, and must appear once.
it('lists what is still to come, once and in order', async () => {
  const plenary = (id: string, hours: number) => ({ id, isForAllAttendees: true, timeslots: [slot(hours)] });
  const { eventData, userData } = await openApp({
    user: { id: 'speaker' },
    eventData: {
      sessions: [
        plenary('over', -3),
        plenary('running', -0.5),
        plenary('added too', 5),
        { ...plenary('party', 0), timeslots: [{ startDate: inHours(4) }] },
        { ...plenary('by invitation', 6), forKinds: ['VIP'] },
        { id: 'own talk', speakers: [{ id: 'speaker' }], forKinds: ['VIP'], timeslots: [slot(7)] },
        { id: 'started', timeslots: [slot(-0.5)] },
        { id: 'added', timeslots: [slot(1)] },
        { id: 'removed', timeslots: [slot(1)] },
      ],
    },
    userData: {
      registeredSessions: ['added too', 'started', 'added', 'removed'].map((sessionId) => ({
        sessionId,
        status: sessionId === 'removed' ? 'Deleted' : 'Active',
      })),
      meetings: [
        { id: 'meeting', ...slot(2) },
        { id: 'off', status: 'Canceled', ...slot(3) },
        { id: 'undated' },
      ],
    },
  });
  // The hours of the entries left are -0.5, 1, 2, 4, 5 and 7, which gives the expected order.
  // "party" has a start but no end and is kept; "undated" has no start and is dropped.
  const ids = getComingAgendaItems(eventData, userData).map(({ id }) => id);
  expect(ids).toEqual(['running', 'added', 'meeting', 'party', 'added too', 'own talk']);
});

// Six people have the scores 0 to 5, so the best four are f, e, d and c, highest first. A consent
// of null counts as a refusal, just like false.
it.each([
  [true, ['f', 'e', 'd', 'c']],
  [false, []],
  [null, []],
])('with consent %s the teaser recommends %j', async (allowNetworking, names) => {
  const contactRecommandations = [...'abcdef'].map((id, score) => ({
    id,
    score,
    person: { id, firstname: id },
  }));
  // The id differs for each case, so that the cases don't share a user.
  const user = { id: `consent-${allowNetworking}`, allowNetworking };
  await renderBloc('teasercontacts', { event, user, userData: { contactRecommandations } });
  expect(textsOf('.contactitem .name')).toEqual(names);
});

// Sand belongs to another exhibitor and is left out. Zola is given before Hugo, so the expected
// order proves the sort by last name.
it('shows the team of an exhibitor, where only those who consent can be opened', async () => {
  const account = (exhibitorId: string, person: Person) => ({ id: person.id, exhibitorId, person });
  await renderBloc('teaserexhibitoraccounts', {
    entityKind: 'Exhibitor',
    entity: { id: 'x1' },
    properties: { sort: { propName: 'lastname' } },
    eventData: {
      exhibitoraccounts: [
        account('x1', { id: 'z', lastname: 'Zola', allowNetworking: true }),
        account('x1', { id: 'h', lastname: 'Hugo' }),
        account('x2', { id: 's', lastname: 'Sand' }),
      ],
    },
  });
  expect(textsOf('.contactitem .name')).toEqual(['Hugo', 'Zola']);
  // Hugo has no consent set: he is still listed, but can't be clicked.
  expect(textsOf('.contactitem.clickable .name')).toEqual(['Zola']);
});

it('asks a visitor to log in before a member of the team opens', async () => {
  // A null user makes the visitor anonymous. The template shows the last name in a plain
  // paragraph, which the test then finds by its text.
  const { store } = await renderBloc('teaserexhibitoraccounts', {
    entityKind: 'Exhibitor',
    entity: { id: 'x1' },
    user: null,
    properties: { template: { template: { type: 'p', fields: [{ name: 'lastname' }] } } },
    eventData: { exhibitoraccounts: [{ id: 'z', exhibitorId: 'x1', person: { id: 'z', lastname: 'Zola' } }] },
  });
  // The click must leave a login message in the store.
  await click(screen.getByText('Zola'));
  expect(store.getState().usermessage.currentMessage?.props).toMatchObject({
    message: 'contactdetail.requirelogin',
  });
});

// The entity searches for AI and IoT, and the current user proposes only AI. Seen as someone
// else's profile, both interests are listed and AI is marked as shared. Seen as one's own, the
// list comes from the user's preferences, so only AI appears and nothing is marked.
it.each([
  [false, ['AI', 'IoT'], ['AI']],
  [true, ['AI'], []],
])('with isOwn %s the interests are %j, of which %j are shared', async (isOwn, shown, shared) => {
  const networkingDomains = {
    categories: [{ key: 'tech', labels: { en: 'Tech' }, domains: ['AI', 'IoT'] }],
    domains: ['AI', 'IoT'].map((key) => ({ key, labels: { en: key } })),
  };
  const entity = { preferences: { domains: [{ categoryId: 'tech', search: ['AI', 'IoT'] }] } };
  await renderInApp(
    ({ user }) => (
      <PersonPreferences template={null} datacontext={{ entity }} user={user.currentUser} isOwn={isOwn} />
    ),
    {
      event: { configuration: { networkingDomains } },
      user: { preferences: { domains: [{ categoryId: 'tech', propose: ['AI'] }] } },
    },
  );
  // The accent class is what tells a shared interest from the others.
  expect([textsOf('li'), textsOf('li.bloc-darkaccentbg')]).toEqual([shown, shared]);
});

it.each([
  [true, 1],
  [false, 0],
])('with consent %s the dashboard proposes people in %i section', async (allowNetworking, sections) => {
  await renderBloc('myevent', {
    user: { id: crypto.randomUUID(), isRegistered: true, allowNetworking },
    event,
    properties: { enableContacts: true },
  });
  // Waiting for the name comes first. Without it, the case that expects no section would pass on a
  // page that has not been drawn yet.
  await screen.findByText('Ada Byron');
  expect(document.querySelectorAll('.myevent .contacts')).toHaveLength(sections);
});
