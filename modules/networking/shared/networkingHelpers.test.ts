// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { template } from '#app/testing/fakeEvent.ts';
import { type AppOptions, openApp } from '#app/testing/renderInApp.tsx';
import { getNextRecommandation } from '../contacts/personActionRules.ts';
import { getContacts, getRecommandations, jobTitles } from './networkingHelpers.ts';
import { networkingUrls } from './networkingUrls.ts';

const stateOf = async (options: AppOptions) => (await openApp(options)).store.getState();

// The scores are the positions in the list: low 0, ignored 1, declined 2, high 3. A sent request
// rules out "ignored" and a received one "declined", whatever their status, which leaves high
// before low.
it('recommends the best first, without the people that any request names', async () => {
  const { user } = await stateOf({
    userData: {
      contactRecommandations: ['low', 'ignored', 'declined', 'high'].map((id, score) => ({ id, score })),
      sendedContactRequests: [{ targetPersonId: 'ignored', status: 'Exclude' }],
      receivedContactRequests: [{ personId: 'declined', status: 'Declined' }],
    },
  });
  expect(getRecommandations(user)?.map(({ id }) => id)).toEqual(['high', 'low']);
  // A user without any recommendation gets null, which differs from the empty list of a user who
  // has a request with everyone recommended.
  expect(getRecommandations((await stateOf({ user: { id: 'new' } })).user)).toBeNull();
});

// The list is circular: after c comes a. Someone outside the list is followed by its first person,
// and a person alone in it by nobody.
it.each([
  [['a', 'b', 'c'], 'b', 'c'],
  [['a', 'b', 'c'], 'c', 'a'],
  [['a', 'b'], 'stranger', 'a'],
  [['a'], 'a', undefined],
  [[], 'a', undefined],
])('among %j, %s is followed by %s', async (ids, current, next) => {
  const { userData } = await openApp({
    user: { id: `${ids}-${current}` },
    userData: { contactRecommandations: ids.map((id) => ({ id })) },
  });
  expect(getNextRecommandation(userData, current)).toBe(next);
});

// Martin is accepted in both directions but appears once, and x is left out because that request
// is still open. The missing name sorts as empty text, so it comes first. Éluard precedes Martin
// only under language-aware comparison; by character code É would follow M.
it('lists each contact once, by last name', async () => {
  const [martin, eluard, nameless] = [
    { id: 'm', lastname: 'Martin' },
    { id: 'e', lastname: 'Éluard' },
    { id: 'n' },
  ];
  const { user } = await stateOf({
    user: { id: 'connected' },
    userData: {
      receivedContactRequests: [
        { personId: 'm', person: martin, status: 'Accepted' },
        { personId: 'x', person: { id: 'x' }, status: 'Requested' },
      ],
      sendedContactRequests: [martin, nameless, eluard].map((targetPerson) => ({
        targetPersonId: targetPerson.id,
        targetPerson,
        status: 'Accepted',
      })),
    },
  });
  expect(getContacts(user)).toEqual([nameless, eluard, martin]);
});

it('reads job titles from the template of registered people, else from that of persons', async () => {
  // The entity name doubles as the label, so the label found tells which template was read.
  const withTitle = (entityName: string) => ({
    entityName,
    template: { fields: [{ key: 'function', valuesList: [{ key: 'ceo', labels: entityName }] }] },
  });
  const { eventData } = await openApp({ eventData: { fieldtemplates: [withTitle('Person')] } });
  expect(jobTitles(eventData)?.get('ceo')).toBe('Person');
  // Inserted after the Person template, yet it wins: the order of the records does not matter.
  eventData.fieldtemplates.insert(withTitle('Registered'));
  expect(jobTitles(eventData)?.get('ceo')).toBe('Registered');
});

it('links into the personal space when the event has one', async () => {
  const { eventData: data } = await openApp();
  // A function, so that the URL is worked out again after the template is inserted. Only the older
  // address carries the person's id.
  const invitation = () => networkingUrls.invitations({ data }, { pageUrl: (path) => `/e/${path}` }, 'p7');
  expect(invitation()).toBe('/e/contacts?from=p7');
  data.templates.insert(template('me', {}));
  expect(invitation()).toBe('/e/me/networking/invitations');
});
