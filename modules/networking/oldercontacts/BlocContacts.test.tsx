// @vitest-environment jsdom
import '#app/forms/fakeForm.tsx';
import { screen, waitFor } from '@testing-library/react';
import { expect, it } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import { type AppOptions, renderBloc } from '#app/testing/renderInApp.tsx';
import type { ContactRequestStatus } from '#app/types/records.ts';

/**
 * The last name doubles as the id, which lets the queries in the URLs below name a person
 * directly.
 */
const person = (lastname: string, jobTitle = '') => ({ id: lastname, lastname, jobTitle });

const from = (lastname: string, status: ContactRequestStatus, jobTitle?: string) => ({
  personId: lastname,
  person: person(lastname, jobTitle),
  targetPersonId: 'me',
  status,
});

/**
 * Gives each render a user id of its own, so that data kept under a user's id cannot pass from one
 * test to the next.
 */
let userCount = 0;

/**
 * `user` is merged into the defaults, while the other options are spread last and replace theirs.
 * The visual state has no 'M', so the smartphone layout is rendered.
 */
const renderContacts = ({ user, ...options }: AppOptions = {}) =>
  renderBloc('contacts', {
    user: { id: `contacts${++userCount}`, allowNetworking: true, ...user },
    inputs: { visualstate: ['XS'] },
    userData: {
      receivedContactRequests: [
        from('Noether', 'Declined'),
        from('Hopper', 'Requested'),
        from('Curie', 'Accepted', 'Chemist'),
        from('Babbage', 'Accepted'),
      ],
      contactRecommandations: Array.from({ length: 25 }, (_, score) => ({
        id: `R${score}`,
        score,
        person: person(`R${score}`),
      })),
    },
    ...options,
  });

/**
 * Returns a function, so that each attempt of waitFor reads the page again.
 */
const names = (scope: string) => () => textsOf(`${scope} .name`);

// The bloc asks for exactly true, so an unanswered consent counts like a refusal.
it.each([false, null])('shows only the opt-in panel while the consent is %s', async (allowNetworking) => {
  await renderContacts({ user: { allowNetworking } });
  expect(textsOf('.networkingteaser')).toHaveLength(1);
  expect(textsOf('.maincontent')).toEqual([]);
});

it('searches from three characters, and drops a response that comes late', async () => {
  // Holds back the response to 'mar' until the later search for 'martin%' has been answered.
  const late = withResolvers<unknown>();
  const { requests } = await renderContacts({
    api: ({ path }) => (path.endsWith('=mar') ? late.promise : [person('Martin')]),
  });
  const box = screen.getByRole('searchbox', { name: 'Find a participant' });
  // 'ma' is too short and must send nothing; the other two each send one request.
  for (const text of ['ma', 'mar', 'martin%']) await fill(box, `${text}{Enter}`);
  await waitFor(() => expect(names('.searchresult')()).toEqual(['Martin']));
  // The older response arrives last, and Marx must not replace Martin.
  late.resolve([person('Marx')]);
  // 25 recommendations are given, of which 20 are shown at this point.
  await waitFor(() => expect(names('.recommandations')()).toHaveLength(20));
  await click(screen.getByRole('tab', { name: /network/ }));
  expect(names('.searchresult')()).toEqual(['Martin']);
  // 'ma' is missing from the requests, and the percent sign is escaped as %25.
  expect(requests.flatMap(({ path }) => path.split('search=')[1] ?? [])).toEqual(['mar', 'martin%25']);
});

it("filters the user's network, by job title too", async () => {
  await renderContacts();
  await click(screen.getByRole('tab', { name: 'My network 2' }));
  // Only the two accepted requests count as the network, and they are listed by name, not in the
  // order given.
  await waitFor(() => expect(names('.mycontacts')()).toEqual(['Babbage', 'Curie']));
  await fill(screen.getByRole('searchbox', { name: 'My network' }), 'CHEM');
  await waitFor(() => expect(names('.mycontacts')()).toEqual(['Curie']));
});

// The status picker follows the request that the URL names: Curie's is accepted, and the first one
// aimed at 'me', Noether's, is declined. An unknown sender leaves the search tab open and the
// status at 'Requested'. The 1 on the invitations tab matches Hopper's, the only pending request.
it.each([
  ['from=Curie', 'Invitations 1', 'Accepted'],
  ['targeting=me', 'Invitations 1', 'Declined'],
  ['from=nobody', 'Search ', 'Requested'],
])('?%s opens the tab "%s" with the status %s', async (query, tab, status) => {
  await renderContacts({ path: `/contacts?${query}` });
  await waitFor(() => expect(textsOf('.statuspicker')).toEqual([status]));
  expect(textsOf('[role=tab].selected')).toEqual([tab]);
});
