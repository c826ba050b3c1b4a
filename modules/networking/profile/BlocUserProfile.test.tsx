// @vitest-environment jsdom
import '#app/forms/fakeForm.tsx';
import { act, screen, waitFor } from '@testing-library/react';
import { expect, it } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import { type AppOptions, renderBloc } from '#app/testing/renderInApp.tsx';

/**
 * One mandatory and one optional field are enough to test validation and partial saves. The form
 * below refers to them by key.
 */
const fields = [
  { key: 'lastname', type: 'text', labels: { en: 'Last name' }, isMandatory: true },
  { key: 'company', type: 'text', labels: { en: 'Company' } },
];
const form = { template: { groups: [{ fields: fields.map(({ key }) => ({ key, type: 'field' })) }] } };

/**
 * Gives each rendered profile a user id of its own, so that no two tests work on the same user.
 */
let userCount = 0;

/**
 * Renders the profile page with consent given, one theme "Water" and a fake server. Entries in
 * `user` override the defaults, and `onSave` supplies the answer to a save of the form; it may
 * return a promise to hold that answer back.
 */
async function renderProfile({ user, path }: AppOptions = {}, onSave: () => unknown = () => ({})) {
  const id = `profile${++userCount}`;
  const app = await renderBloc('userprofile', {
    path,
    properties: { formTemplateId: 'f1' },
    user: { id, allowNetworking: true, ...user },
    event: { configuration: { networking: { hasNetworking: true } } },
    eventData: {
      fieldtemplates: [{ entityName: 'Person', template: { fields } }],
      eventthemes: [
        { id: 't1', title: { en: 'Water' }, showInNetworking: true, networkingdomains: ['rain'] },
      ],
    },
    // Requests that match none of the paths still get an answer: an empty object for a POST,
    // undefined for other methods.
    api: ({ path: url, method }) => {
      if (url.endsWith('/f1/published')) return form;
      if (url.endsWith('me/details')) return onSave();
      if (url.includes('front/me?')) return { id };
      return method === 'POST' ? {} : undefined;
    },
  });
  await screen.findByLabelText(/Company/);
  return {
    history: app.history,
    // Reads the store at each call, so that `waitFor` sees later changes.
    detail: () => app.store.getState().user.currentUser?.detail,
    // Returns the parsed bodies of all requests so far whose URL ends in `end`, in the order they
    // were recorded.
    posted: (end: string) =>
      app.requests.filter(({ path: url }) => url.endsWith(end)).map(({ body }) => JSON.parse(String(body))),
  };
}

const openTab = (name: string) => click(screen.getByRole('tab', { name }));
const toggle = (name: string) => click(screen.getByRole('checkbox', { name }));
/**
 * The panel class is needed because each panel has a submit button of its own.
 */
const save = (panel: string) => click(`.${panel} [data-role=submit]`);
const company = () => screen.getByLabelText<HTMLInputElement>(/Company/);

// The second case asks for the networking tab without consent. That tab does not exist then, so
// the profile tab must open instead.
it.each([
  ['networking', true, 'Networking'],
  ['networking', false, 'My profile'],
  ['notifications', false, 'Notifications'],
])('?current=%s with consent %s opens "%s"', async (current, allowNetworking, selected) => {
  await renderProfile({ path: `/myprofile?current=${current}`, user: { allowNetworking } });
  expect(textsOf('[role=tab].selected')).toEqual([selected]);
});

it('does not bring back a consent that was withdrawn while the form was being edited', async () => {
  const { detail, posted } = await renderProfile();
  await fill(company(), 'Engines');
  await openTab('Networking');
  // The panel shows one paragraph at a time, and its text tells whether the draft has consent: the
  // invitation to select themes with it, the explanation of networking without it.
  const note = () => textsOf('.userfavoritethemes p');
  expect(note()).toEqual([expect.stringMatching(/^Select themes/)]);
  await toggle('Allow networking');
  expect(note()).toEqual([expect.stringMatching(/^Networking enables/)]);
  // The consent is saved while the form still holds an unsaved company. The form save that follows
  // must not send the consent it started with.
  await save('userfavoritethemes');
  await openTab('My profile');
  await save('userprofiledetail');
  const expected = { lastname: 'Byron', company: 'Engines', allowNetworking: false };
  await waitFor(() => expect(detail()).toMatchObject(expected));
  // Withdrawing consent must not write any themes.
  expect(detail()?.preferences).toBeUndefined();
  // Another device may have changed any other field.
  expect(posted('me/details')).toEqual([{ company: 'Engines' }]);
});

// The reverse order of the test above: the settings are saved first, and the later form save must
// keep them.
it('leaves settings alone that were saved before the form was edited', async () => {
  const { detail } = await renderProfile();
  await openTab('Notifications');
  await toggle('Allow notifications');
  await save('userprofilenotifs');
  await openTab('My profile');
  await fill(company(), 'Engines');
  await save('userprofiledetail');
  await waitFor(() => expect(detail()).toMatchObject({ company: 'Engines' }));
  expect(detail()?.notificationPreferences).toMatchObject({ allowNotifications: false });
});

it("keeps the server's values, and what was typed or withdrawn during the save", async () => {
  // Keeps the first save open until the test resolves it, which leaves time for the edits below.
  const response = withResolvers<unknown>();
  const { detail, posted } = await renderProfile({}, () => response.promise);
  await fill(company(), 'Engines');
  await save('userprofiledetail');
  // A second click while the first save is pending must not post again; the count of 1 below
  // checks this.
  await save('userprofiledetail');
  await fill(company(), 'Engines Ltd');
  await openTab('Networking');
  await toggle('Allow networking');
  await save('userfavoritethemes');
  // The answer differs from the local state in two ways: "BYRON" is a server value to be taken
  // over, whereas the consent is older than the withdrawal made meanwhile and must lose to it.
  response.resolve({ ...detail(), ...posted('me/details')[0], lastname: 'BYRON', allowNetworking: true });
  await waitFor(() =>
    expect(detail()).toMatchObject({ lastname: 'BYRON', company: 'Engines', allowNetworking: false }),
  );
  // The record has the saved "Engines", but the input keeps the "Engines Ltd" typed during the
  // save. As the two differ, the submit button must become usable again.
  expect([company().value, posted('me/details').length]).toEqual(['Engines Ltd', 1]);
  await waitFor(() =>
    expect(document.querySelector('.userprofiledetail [data-role=submit]')?.ariaDisabled).toBe('false'),
  );
});

it('posts the fields that differ from the record, not those of an earlier save or of a change taken back', async () => {
  const { detail, posted } = await renderProfile();
  await fill(company(), 'Engines');
  await save('userprofiledetail');
  await waitFor(() => expect(detail()).toMatchObject({ company: 'Engines' }));
  // Typing "Engine" and then "Engines" returns to the saved value, so the next save has nothing to
  // post. That is why three clicks on save yield only two bodies.
  await fill(company(), 'Engine');
  await fill(company(), 'Engines');
  await save('userprofiledetail');
  await fill(screen.getByLabelText(/Last name/), 'King');
  await save('userprofiledetail');
  await waitFor(() => expect(detail()).toMatchObject({ lastname: 'King' }));
  expect(posted('me/details')).toEqual([{ company: 'Engines' }, { lastname: 'King' }]);
});

it('posts nothing while a mandatory field is empty', async () => {
  const { posted } = await renderProfile();
  await fill(screen.getByLabelText(/Last name/), '');
  await save('userprofiledetail');
  // Waiting for the marked field shows that the save was attempted and stopped by validation.
  expect(textsOf('.entityfield.has-error')).toHaveLength(1);
  expect(posted('me/details')).toEqual([]);
});

it('asks before a setting that was not saved is lost', async () => {
  const { history } = await renderProfile();
  await openTab('Networking');
  await toggle('Allow networking');
  // Leaving by the router, with the switch flipped but not saved, must bring up the question.
  act(() => history.push('/demo/elsewhere'));
  await screen.findByText('Unsaved changes');
});

it('saves the favourite themes beside the other preferences', async () => {
  // Already stored under `preferences` before the test. It must come through unchanged when the
  // themes are saved beside it.
  const domains = [{ categoryId: 'tech', search: ['ai'], propose: [] }];
  const { detail } = await renderProfile({ user: { preferences: { domains } } });
  await openTab('Networking');
  await toggle('Water');
  // Takes the first tag on the page, "rain" in the first group, which is why the key is expected
  // under `search` while `propose` stays empty.
  await click('.themenetworking .tag');
  await save('userfavoritethemes');
  await waitFor(() =>
    expect(detail()?.preferences).toEqual({
      domains,
      themes: [{ eventThemeId: 't1', search: ['rain'], propose: [] }],
    }),
  );
});

it('switches the detailed notifications off with the main one', async () => {
  const { detail } = await renderProfile();
  await openTab('Notifications');
  await toggle('Allow notifications');
  await save('userprofilenotifs');
  // The test sets no notification preferences, so the three true values are defaults. Flipping the
  // main switch alone accounts for all three false ones.
  await waitFor(() =>
    expect(detail()?.notificationPreferences).toEqual({
      allowMailAlerts: true,
      allowNotifications: false,
      notifyOnContactRequest: false,
      notifyOnMessage: false,
      allowMailWhenInvitedHasAttended: true,
      allowMailWhenInvitedIsRegistered: true,
    }),
  );
});
