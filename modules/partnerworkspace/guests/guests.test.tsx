// @vitest-environment jsdom
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { describe, expect, it, vi } from 'vitest';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { bloc, content, template } from '#app/testing/fakeEvent.ts';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import { renderWorkspaceBloc, type WorkspaceOptions } from '../testing/renderWorkspace.tsx';

// Without a factory the exports become mocks, so the tests can check the text of a toast without
// drawing one.
vi.mock('#app/components/overlays/renderToast.ts');

/**
 * The markup in the last name has to show up as plain text in the rows and in the details.
 */
const guest = {
  id: 'g',
  firstname: 'Bo',
  lastname: '<b>Lind</b>',
  mail: 'bo@b.test',
  isRegistered: true,
  hasAttended: true,
};
const exhibitorAccount = { person: { firstname: 'Ada', lastname: 'R&D', mail: 'ada@a.test' } };
/**
 * The server's order differs from that of the page on purpose: the pending guest comes first here
 * but second on screen. This guest has `hasAttended` without being accepted, and the third has a
 * status without a group.
 */
const page = [
  { id: 'i1', invitationStatus: 'Pending', person: { ...guest, isRegistered: false } },
  {
    id: 'i2',
    invitationStatus: 'Accepted',
    invitationDate: '2024-06-01T10:00:00',
    person: guest,
    exhibitorAccount,
  },
  { id: 'i3', invitationStatus: 'Expired', person: guest },
];
/**
 * Each key is its own English label, so a test finds the input of `firstname` by that very text.
 */
const fields = (...keys: string[]) => ({
  fields: keys.map((key) => ({ key, type: 'text', labels: { en: key } })),
});

/** `responses` are keyed by the end of the path. */
async function renderGuests(responses: Record<string, unknown> = {}, options: WorkspaceOptions = {}) {
  // `responses` are spread last: a key that exists above gets the new value, and undefined leaves
  // that request without an answer. The first entry whose key ends the path wins.
  const all = Object.entries({
    'ExhibitorAccount.Person': { page },
    // Without labels.
    'includeStaticFields=true': {
      fields: ['person', 'exhibitorAccount'].map((key) => ({ key, type: 'text' })),
    },
    'fieldstemplate/Person': fields('mail', 'firstname'),
    'f1/published': {
      template: { groups: [{ fields: ['mail', 'firstname'].map((key) => ({ key, type: 'field' })) }] },
    },
    ...responses,
  });
  // The id `f1` leads from the page's form to the answer for `f1/published` above.
  const form = content('c2', 'partnerinvitation', { properties: { formTemplateId: 'f1' } });
  // With 1 and 0 just the checkbox for registrations is offered, so the tests can look for a
  // checkbox without naming it.
  const { requests } = await renderWorkspaceBloc('partnerinvitation', {
    event: { configuration: { exhibitors: { notifyOnInvitedRegistration: 1, notifyOnInvitedComing: 0 } } },
    templates: [template('partnerinvitations', { blocs: [bloc('b2', [form])] })],
    // The query from `?supported` on is cut off before the comparison, which lets the keys name
    // the plain end of a path.
    api: ({ path }) => all.find(([end]) => path.split('?supported')[0]?.endsWith(end))?.[1],
    ...options,
  });
  const sent = (part: string) => requests.filter(({ path }) => path.includes(part));
  return { sent, bodiesOf: (part: string) => sent(part).map(({ body }) => JSON.parse(String(body))) };
}

const button = (name: string | RegExp) => screen.findByRole('button', { name });
/**
 * The values come in the order of the inputs in the document.
 */
const inputValues = () => screen.getAllByRole<HTMLInputElement>('textbox').map(({ value }) => value);

it('shows a reader the guests by status and their details, but no action', async () => {
  await renderGuests({}, { roles: ['READER'] });
  await screen.findByText('Accepted');
  // The pending guest's text ends after the mail address: no member is known who invited them,
  // they are not registered, and attendance counts for accepted guests alone.
  expect(textsOf('.workspacerows :is(h3, .wrk-row-main)')).toEqual([
    'Accepted',
    'Bo <b>Lind</b>bo@b.testInvited on June 1, 2024 10:00 AM by Ada R&DRegisteredPresent',
    'Pending',
    'Bo <b>Lind</b>bo@b.test',
  ]);
  expect(document.querySelector('.bloc-actions')).toBeNull();
  await click(await button(/Invited on/));
  await waitFor(() => expect(inputValues()).toEqual(['Bo <b>Lind</b> (bo@b.test)', 'Ada R&D (ada@a.test)']));
  expect(textsOf('.editpartnerinvitation .labeltext')).toEqual(['Guest', 'Invited by']);
});

it('does not report a failed load as an empty list', async () => {
  // The invitations themselves are answered here and just the template is not; as both are loaded
  // together, the whole load fails.
  await renderGuests({ 'includeStaticFields=true': undefined });
  await button('Retry');
});

describe('mail settings', () => {
  it('sends both settings at each change, and syncs the user', async () => {
    const { sent, bodiesOf } = await renderGuests({
      notificationconfig: {},
      'currentDateLng=en': { id: 'me' },
    });
    const checkbox = await screen.findByRole('checkbox', { checked: true });
    await click(checkbox);
    await click(checkbox);
    // The first click turns the setting off and the second one on again. Both changes must arrive,
    // in this order, and each carries the untouched setting along as true.
    await waitFor(() =>
      expect(bodiesOf('notificationconfig')).toEqual([
        { allowMailWhenInvitedHasAttended: true, allowMailWhenInvitedIsRegistered: false },
        { allowMailWhenInvitedHasAttended: true, allowMailWhenInvitedIsRegistered: true },
      ]),
    );
    expect(sent('person/front/me')).not.toEqual([]);
  });

  it('starts from the user’s preferences, and reports a failure', async () => {
    await renderGuests(
      {},
      { user: { notificationPreferences: { allowMailWhenInvitedIsRegistered: false } } },
    );
    const checkbox = await screen.findByRole('checkbox', { checked: false });
    // `fireEvent` returns without waiting, so the check below still meets the running save.
    fireEvent.click(checkbox);
    // The browser asks before a reload that would lose the choice.
    expect(window.dispatchEvent(new Event('beforeunload', { cancelable: true }))).toBe(false);
    // Neither the user's own record nor the change has an answer in this test, so the save fails.
    await waitFor(() => expect(renderToast).toHaveBeenCalledWith('Data not saved.', 'error'));
  });
});

describe('the wizard', () => {
  // Goes as far as the click on "Next". What follows depends on the answers that the test passes
  // for `status` and `invite`.
  async function enter(mail: string, responses: Record<string, unknown>) {
    const app = await renderGuests(responses);
    await click(await button('invite someone'));
    await fill(await screen.findByLabelText('Mail'), mail);
    await click(await button('Next'));
    return app;
  }

  it('refuses an invalid address, and asks before it is lost', async () => {
    // The domain has no dot, and the step has to refuse it before any request for its status.
    const { sent } = await enter('cy@c', {});
    expect(screen.getByLabelText('Mail').className).toContain('error');
    expect(sent('/status')).toEqual([]);
    await click(await button('Close'));
    await screen.findByText('Unsaved changes');
  });

  it('invites nobody twice, and keeps the address on the way back', async () => {
    // Both flags are set to show that an existing invitation takes precedence over a known person.
    const { sent } = await enter('cy@c.test', { status: { personInvited: true, personExists: true } });
    await screen.findByText('Guest already registered');
    await click(await button('Previous'));
    expect(inputValues()).toEqual(['cy@c.test']);
    expect(sent('/invite')).toEqual([]);
  });

  it('invites a known person by their address alone, and reloads the list', async () => {
    // An empty answer to `invite` has no `hasErrors` and thus counts as accepted.
    const { sent, bodiesOf } = await enter('cy@c.test', { status: { personExists: true }, invite: {} });
    // One query is the first load and the other the reload by `onInvited`; closing with a result
    // must not add a third.
    await waitFor(() => expect(sent('partnerinvitation/x1/front/query')).toHaveLength(2));
    expect(bodiesOf('/invite')).toEqual([{ mail: 'cy@c.test' }]);
  });

  it('invites nobody once it was closed during the check', async () => {
    // The answer is held back, so that the modal can be closed while the check is still running.
    const status = withResolvers<object>();
    const { sent } = await enter('cy@c.test', { status: status.promise, invite: {} });
    await click(await button('Close'));
    // Waits until the closing has begun; the answer then arrives before the test has seen the
    // modal go.
    await waitFor(() => expect(document.querySelector('.dismiss')).not.toBeNull());
    await act(async () => status.resolve({ personExists: true }));
    await waitFor(() => expect(screen.queryByText('Add a guest')).toBeNull());
    expect(sent('/invite')).toEqual([]);
  });

  // Code 103 has a text of its own, while an empty list of errors falls back to the general one.
  it.each([
    [[{ code: 103 }], 'Invitation quota exceeded'],
    [[], 'Error during add invitation'],
  ])('keeps a new person’s form after the refusal %j', async (errors, message) => {
    const { bodiesOf } = await enter('cy@c.test', { status: {}, invite: { hasErrors: true, errors } });
    await fill(await screen.findByLabelText('firstname'), 'Cy');
    // React serves `onBlur` from `focusout`, so this event stands for leaving the field before the
    // save.
    await act(async () =>
      screen.getByLabelText('firstname').dispatchEvent(new FocusEvent('focusout', { bubbles: true })),
    );
    await click(await button('Save'));
    await waitFor(() => expect(renderToast).toHaveBeenCalledWith(message, 'error'));
    // One request and no second attempt: the address comes from the first step, the name from the
    // form, and the account id is added by the step itself.
    expect(bodiesOf('/invite')).toEqual([{ mail: 'cy@c.test', firstname: 'Cy', exhibitorAccountId: 'a1' }]);
    expect(inputValues()).toEqual(['cy@c.test', 'Cy']);
  });
});
