// @vitest-environment jsdom
import { screen, waitFor } from '@testing-library/react';
import { expect, it } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import type { BadgeQuotaInfo } from '#app/types/records.ts';
import { exhibitor, renderWorkspaceBloc, type WorkspaceOptions } from '../testing/renderWorkspace.tsx';
import { initialAccess, quotaRefusal } from './badgeQuotas.ts';

/**
 * Two products of one kind, one full and one with room. Together they make 3 used of 5, so "staff"
 * as a whole is still available.
 */
const staffFull = { id: 'q1', kind: 'staff', quota: 2, used: 2 };
const staffFree = { id: 'q2', kind: 'staff', quota: 3, used: 1 };
const guestFull = { id: 'q3', kind: 'guest', quota: 1, used: 1 };
/**
 * Holds product q3, so the kind of this member's badge resolves to "guest", whose only product is
 * full.
 */
const bo = {
  id: 'a2',
  person: { id: 'p2', firstname: 'Bo' },
  roles: ['READER', 'WITHBADGE'],
  badgeProductId: 'q3',
};
/**
 * The markup in the name shows that names are rendered as text: openTeam waits for the literal
 * string, tags included.
 */
const cy = { id: 'a3', person: { id: 'p3', firstname: '<b>Cy</b>' }, roles: ['ADMIN'] };

/** `responses` are keyed by the end of the path. */
async function openTeam(
  responses: Record<string, () => unknown> = {},
  options: WorkspaceOptions & { quotas?: BadgeQuotaInfo[] } = {},
) {
  // The given responses are spread last, so a test replaces a default by using the same key.
  const all: typeof responses = {
    badgequotainfos: () => [
      {
        ...exhibitor,
        exhibitorAccounts: [bo, cy],
        badgeQuotaInfos: options.quotas ?? [staffFull, guestFull, staffFree],
      },
    ],
    // "staff" has no title on purpose: the picker falls back to the code, and the kind filter
    // leaves it out.
    personkinds: () => [{ code: 'guest', title: { en: 'Guest' } }],
    'query?expand=person': () => [bo],
    'fieldstemplate/Person': () => ({ fields: [{ key: 'firstname', type: 'text' }] }),
    published: () => ({ template: { groups: [{ fields: [{ key: 'firstname', type: 'field' }] }] } }),
    ...responses,
  };
  const { requests } = await renderWorkspaceBloc('partneraccounts', {
    properties: { showBadges: true, formTemplateId: 'f1' },
    content: { actions: [{ label: { en: 'Add' } }] },
    event: { configuration: { userPresence: { useBadges: true } } },
    // The first key that ends the path wins. Without a match the result is undefined, which lets
    // renderWorkspace supply its own default.
    api: ({ path }) => Object.entries(all).find(([end]) => path.endsWith(end))?.[1](),
    ...options,
  });
  // Once this row is there the list has loaded, so tests can click at once.
  await screen.findByText('<b>Cy</b>');
  // Filters the recorded requests at the time of the call, so it can be polled inside waitFor. It
  // suits only requests with a JSON body, because an undefined one would make JSON.parse throw.
  return (end: string) =>
    requests.filter(({ path }) => path.endsWith(end)).map(({ body }) => JSON.parse(String(body)));
}

async function submitMail(mail = 'dee@example.com') {
  await click('.header-actions button');
  await fill(await screen.findByLabelText(/email address/), mail);
  await click(screen.getByRole('button', { name: 'Next' }));
}

// No quotas at all still gives the badge role, with an undefined kind that toEqual ignores. In the
// second row the full guest product is skipped for the staff one. In the third there are products
// but none has room, so only the right to scan remains.
it.each<[BadgeQuotaInfo[], boolean, object]>([
  [[], false, { roles: ['WITHBADGE'] }],
  [[guestFull, staffFree], true, { roles: ['WITHBADGE', 'ALLOWSCAN'], badgeKind: 'staff' }],
  [[guestFull], true, { roles: ['ALLOWSCAN'] }],
])('chooses the first roles of a new member (%#)', (quotas, allowsScan, access) => {
  expect(initialAccess(quotas, allowsScan)).toEqual(access);
});

// The text must come after a prefix: behind "Error: " it is found at index 7, but at index 0 in
// the second row, which is not greater than 0. A TypeError is not a Response, so its text is never
// read.
it.each([
  [new Response('Error: badge quota exceeded'), true],
  [new Response('badge quota exceeded'), false],
  [new TypeError('Failed to fetch'), false],
])('recognises a refusal for the quota (%#)', async (error, isRefusal) => {
  expect(await quotaRefusal(error)).toBe(isRefusal);
});

it('offers a reader only the badges, and filters by their kind', async () => {
  await openTeam({}, { roles: ['READER'] });
  // The single match is Bo's badge button. For a reader the names are plain elements and the
  // removal buttons are absent, as is the bloc's action.
  expect(document.querySelectorAll('.partneraccount button, .bloc-actions')).toHaveLength(1);
  screen.getByRole('button', { name: 'Open the badge of Bo' });
  await click('.fieldtoggle');
  await click(await screen.findByText('Guest'));
  expect(textsOf('.partneraccount :is(.name, .role)')).toEqual(['Bo', 'Access badge (Guest)']);
});

// The empty event replaces the default one from openTeam, so useBadges is unset and the bloc's own
// showBadges is not enough.
it('offers no badge in an event without badges', async () => {
  await openTeam({}, { roles: ['READER'], event: {} });
  expect(document.querySelector('.partneraccount button')).toBeNull();
});

it('sums the quotas of a kind, and keeps a full kind and a hidden role through an update', async () => {
  const sent = await openTeam({ 'updateperson/a2': () => bo });
  await click(screen.getByRole('button', { name: 'Bo' }));
  await click(await screen.findByLabelText('Administrator'));
  // The sums are 2 + 1 used and 2 + 3 allowed. "staff" appears by its code because it has no
  // title.
  expect(textsOf('option:enabled')).toEqual(['staff (3/5)']);
  expect(textsOf('option:disabled')).toEqual(['Guest (1/1)']);
  // The changed role arms the leave guard, so closing asks first. "No" keeps the form and its
  // changes, which the save below then sends.
  await click(screen.getByRole('button', { name: 'Close' }));
  await click(await screen.findByRole('button', { name: 'No' }));
  await click(await screen.findByRole('button', { name: 'Save' }));
  // READER is not offered by the picker and "guest" is full, yet both must survive, since the user
  // only added ADMIN.
  await waitFor(() =>
    expect(sent('updateperson/a2')).toEqual([
      { ...bo.person, roles: ['READER', 'WITHBADGE', 'ADMIN'], badgeKind: 'guest' },
    ]),
  );
  // The second request is the reload that follows the closed modal.
  await waitFor(() => expect(sent('badgequotainfos')).toHaveLength(2));
});

it('gives no badge when every quota is used, nor the right to scan in an event without it', async () => {
  await openTeam({}, { quotas: [guestFull] });
  await click('.header-actions button');
  expect(await screen.findByRole('checkbox', { name: 'Access badge' })).toMatchObject({
    checked: false,
    disabled: true,
  });
  expect(textsOf('.partneraccountrolepicker .role')).toEqual([
    'Administrator',
    'Show as a company contact on website',
    'Access badge',
  ]);
});

const known = () => ({ person: { id: 'p4' } });

// Under the default quotas a new member starts with the badge ticked and the kind "staff".
// Unticking it must remove the kind from the request as well as the role.
it('sends no kind of badge for a member without a badge', async () => {
  const sent = await openTeam({ searchperson: known, 'partneraccount/x1/front': () => ({ id: 'a4' }) });
  await click('.header-actions button');
  await click(await screen.findByRole('checkbox', { name: 'Access badge' }));
  // Pasted from a web page.
  await fill(screen.getByLabelText(/email address/), 'dee\u00a0@example.com\u200b');
  await click(screen.getByRole('button', { name: 'Next' }));
  await waitFor(() => expect(sent('partneraccount/x1/front')).toEqual([{ person: 'p4', roles: [] }]));
});
/**
 * A function, so that each rejection is created when the request is made and not when the module
 * loads.
 */
const offline = () => Promise.reject(new TypeError('Failed to fetch'));

it.each<[string | RegExp, Record<string, () => unknown>]>([
  ['This person is already linked to your company', { searchperson: () => ({ exhibitorAccountId: 'a2' }) }],
  [
    'Quota exceeded',
    { searchperson: known, 'partneraccount/x1/front': () => new Response('No', { status: 400 }) },
  ],
  [/^The team member has not been added/, { searchperson: known, 'partneraccount/x1/front': offline }],
  [/^The team member has not been added/, { searchperson: offline }],
])('stops the wizard at "%s", and goes back to the typed address', async (message, responses) => {
  await openTeam(responses);
  await submitMail();
  await screen.findByText(message);
  await click(screen.getByRole('button', { name: 'Previous' }));
  await screen.findByDisplayValue('dee@example.com');
});

// The search stays pending until the modal has begun to close, and only then finds the person.
// Waiting for the dismiss class fixes that order; the last check shows that the late answer adds
// no account.
it('adds nobody when the wizard is closed during the search', async () => {
  const search = withResolvers<unknown>();
  const sent = await openTeam({ searchperson: () => search.promise });
  await submitMail();
  await click(screen.getByRole('button', { name: 'Close' }));
  await waitFor(() => expect(document.querySelector('.partnerwrkmodal.dismiss')).not.toBeNull());
  search.resolve(known());
  await waitFor(() => expect(document.querySelector('.partnerwrkmodal')).toBeNull());
  expect(sent('partneraccount/x1/front')).toEqual([]);
});
