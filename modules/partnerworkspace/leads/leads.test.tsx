// @vitest-environment jsdom
import '#app/forms/fakeForm.tsx';
import { act, screen, waitFor, within } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { describe, expect, it, vi } from 'vitest';
import { click, fill, press, textsOf } from '#app/testing/interactions.ts';
import type { ApiRequest } from '#app/testing/renderInApp.tsx';
import type { EntityTemplate } from '#app/types/records.ts';
import { renderWorkspaceBloc } from '../testing/renderWorkspace.tsx';

// Vitest hoists this above the imports, so the blocs load with the toast module already mocked.
vi.mock('#app/components/overlays/renderToast.ts');

/**
 * With 50 to a page these make pages of 50, 50 and 20. Lead 1 has no person and lead 2 no
 * collector, the two gaps that a row must cope with. The company holds markup characters to show
 * that they come out as plain text.
 */
const leads = Array.from({ length: 120 }, (_, index) => ({
  id: `lead${index}`,
  scanDate: '2026-06-12T09:30:00',
  person: index === 1 ? null : { id: `p${index}`, firstname: 'Visitor', lastname: index, company: 'R&D <b>' },
  exhibitorAccount: index === 2 ? undefined : { person: { firstname: 'Ada', lastname: 'Byron' } },
}));

/**
 * Plays the server: index 2 with size 50 slices 100 to 150 and returns the last 20 leads.
 * Undefined stands for a request without an answer.
 */
function api({ path, body }: ApiRequest) {
  if (path.includes('/entitytemplate')) return { fields: [] };
  if (!path.includes('/partnerscans/x1/front/query')) return undefined;
  const { index, size } = JSON.parse(String(body)).page;
  return { page: leads.slice(index * size, (index + 1) * size), totalCount: leads.length };
}

it('the leads are paged by the server, and a page that fails can be asked for again', async () => {
  // Read anew at each request, so flipping it takes the server down in the middle of the test.
  let isDown = false;
  await renderWorkspaceBloc('partnerscans', {
    roles: ['READER'],
    api: (request) => (isDown ? undefined : api(request)),
  });
  // 49, not 50, because lead 1 takes no row.
  await waitFor(() => expect(textsOf('.scanlist-item').length).toBe(49));
  expect(textsOf('.scanlist-item .wrk-row-main').slice(0, 2)).toEqual([
    'Visitor 0R&D <b>Scan at: June 12, 2026 9:30 AM by Ada Byron',
    'Visitor 2R&D <b>Scan at: June 12, 2026 9:30 AM by ',
  ]);
  // A reader gets the download but no button to edit the form.
  expect(textsOf('.header-actions button')).toEqual(['Download']);
  expect(textsOf('.scanlist-pager > *')).toEqual(['1 / 3', 'Next']);

  await click('.btnnext');
  await screen.findByText('Visitor 50');
  isDown = true;
  await click('.btnnext');
  const retry = await screen.findByText('Retry');
  isDown = false;
  await click(retry);
  // Lead 119 is on the last page, so the retry asked for the page that failed and not for the one
  // before.
  await screen.findByText('Visitor 119');
  expect(textsOf('.scanlist-pager > *')).toEqual(['Previous', '3 / 3']);
});

it('the leaderboard marks shared ranks', async () => {
  // The second entry lacks `exAequo` and a first name, hence the bare "3 " and " Hopper" below.
  const entries = [
    { rank: { rank: 1, exAequo: true }, firstname: 'Ada', lastname: 'Byron', scanCount: 7 },
    { rank: { rank: 3 }, lastname: 'Hopper', scanCount: 2 },
  ];
  await renderWorkspaceBloc('partnerscanleaderboard', {
    api: ({ path }) => (path.endsWith('/leaderboard') ? entries : undefined),
  });
  await waitFor(() => expect(textsOf('td')).toEqual(['1 ex-aequo', 'Ada Byron', '7', '3 ', ' Hopper', '2']));
});

describe('the lead form editor', () => {
  const labels = { en: 'Notes', fr: 'Notes' };
  // The entries without labels are the technical fields; the editor doesn't list them but has to
  // keep them.
  const stored = [{ key: 'person' }, { key: 'notes', type: 'multilinetext', labels }, { key: 'scanDate' }];
  // Modals stack up to three deep, each with its own Save, so queries are confined to the last
  // one.
  const top = () => within([...document.querySelectorAll<HTMLElement>('.workspacemodal')].at(-1)!);
  const button = (name: string) => top().getByRole<HTMLButtonElement>('button', { name });

  async function save() {
    // Looked up before the click: once this modal has closed, `top()` means the one beneath it.
    const modal = button('Save').closest('.workspacemodal');
    await click(button('Save'));
    await waitFor(() => expect(modal?.isConnected).toBe(false));
  }

  async function open(name: string, label: string) {
    await click(button(name));
    await screen.findByText(label);
  }

  // Position follows the order of the languages: 0 is English, 1 is French.
  async function setLabel(position: number, text: string) {
    await fill(top().getAllByRole('textbox')[position]!, `${text}{Tab}`);
  }

  async function openEditor() {
    const app = await renderWorkspaceBloc('partnerscans', {
      api,
      // The server sends a bare list of fields.
      eventData: {
        fieldtemplates: [{ entityName: 'exhibitorscan-X1', template: stored as unknown as EntityTemplate }],
      },
    });
    // Two supported languages make a label incomplete until both texts are there. `void` keeps the
    // dispatch result from reaching `act`.
    act(
      () =>
        void app.store.dispatch({
          type: 'I18N_INIT',
          payload: { defaultlng: 'en', supported: ['en', 'fr'] },
        }),
    );
    await click(await screen.findByText('Edit form'));
    await screen.findByText('Edit form fields');
    // A function, so that each call reads the store at that moment. The key is spelled differently
    // from the seeded `exhibitorscan-X1`.
    return () => app.eventData.fieldtemplates.findOne({ entityName: 'ExhibitorScan-x1' })?.template;
  }

  it('adds a complete list question, keeps the others, and puts the technical fields last', async () => {
    const savedForm = await openEditor();
    expect(textsOf('.editablelist .label')).toEqual(['Notes']);
    await open('Add', 'Edit field');
    await setLabel(0, 'Budget');
    expect(button('Save').disabled).toBe(true);
    await setLabel(1, 'Budget');
    expect(button('Save').disabled).toBe(false);
    // Passing through Number sets a rating display; the saved field must no longer have it.
    for (const type of ['Number', 'SelectList'])
      await userEvent.selectOptions(top().getByRole('combobox'), type);
    // A list without values is incomplete.
    expect(button('Save').disabled).toBe(true);
    await open('Add', 'Edit value');
    await setLabel(0, 'Small');
    await fill(top().getAllByRole('textbox')[1]!, 'Petit');
    // Escape on a changed value asks first, and No must keep both typed texts.
    await press('Escape');
    await click(await screen.findByText('No'));
    await waitFor(() => expect(screen.queryByText('No')).toBeNull());
    // The first call saves the value, the second the field that contains it.
    await save();
    await save();
    // A new field is appended after Notes, so one move puts it first.
    await click(button('Move “Budget” up'));
    await save();

    const key = savedForm()?.fields[0]?.key ?? '';
    expect(key).toMatch(/^field-[\da-f-]{36}$/);
    const valuesList = [{ key: expect.stringMatching(/^val-/), labels: { en: 'Small', fr: 'Petit' } }];
    const added = { key, type: 'SelectList', labels: { en: 'Budget', fr: 'Budget' }, valuesList };
    // Notes follows the added field, then the two technical fields in their stored order. Just the
    // edited field receives a scope.
    expect(savedForm()).toEqual({
      fields: [added, stored[1], stored[0], stored[2]],
      scopes: { [key]: ['public'] },
    });
  }, 15_000);

  it('cannot save an empty form, and stores nothing when it is closed', async () => {
    const savedForm = await openEditor();
    // Notes is the one listed field, so deleting it empties the form even though the technical
    // fields remain in the stored list.
    await click(button('Delete “Notes”'));
    expect(button('Save').disabled).toBe(true);
    await click(button('Close'));
    await click(await screen.findByText('Yes'));
    await waitFor(() => expect(document.querySelector('.workspacemodal')).toBeNull());
    expect(savedForm()).toBeUndefined();
  });
});
