// @vitest-environment jsdom
import { screen, waitFor } from '@testing-library/react';
import { act } from 'react';
import { expect, it } from 'vitest';
import { click } from '#app/testing/interactions.ts';
import { exhibitor, renderWorkspaceBloc, type WorkspaceOptions } from '../testing/renderWorkspace.tsx';

const water = { id: 't1', title: { en: 'Water' } };
/**
 * Each key is the end of a request path, and the first match gives the answer. A path that matches
 * none gets undefined, which is what the save to partner/x1/front receives.
 */
const responses = Object.entries({
  'expand=eventThemes': [
    { ...exhibitor, eventThemes: [water], sessions: [{ id: 's1' }], exhibitorAccounts: [] },
  ],
  'eventtheme/front/query': [water, { id: 't2', title: { en: 'Soil' } }],
  'fieldstemplate/Exhibitor': { fields: [{ key: 'eventThemes', type: 'entities' }] },
  published: { template: { groups: [{ fields: [{ key: 'eventThemes', type: 'field' }] }] } },
});

async function openProfile(options?: WorkspaceOptions) {
  const app = await renderWorkspaceBloc('partnerprofile', {
    properties: { formTemplateId: 'f1' },
    api: ({ path }) => responses.find(([end]) => path.endsWith(end))?.[1],
    ...options,
  });
  // The chosen theme shows only after both the record and the form template have arrived, so a
  // test can act straight away.
  await screen.findByText('Water');
  return app;
}

it('sends the themes as ids without the other relations, and guards a change that was not saved', async () => {
  const { requests, history } = await openProfile();
  await click('.pseudoinput');
  await click(await screen.findByRole('button', { name: 'Soil' }));
  // Asking for pressed: true also checks that the popover marked the record's own theme as chosen
  // before it is taken out.
  await click(screen.getByRole('button', { name: 'Water', pressed: true }));
  await click('[data-role=submit]');
  await screen.findAllByText('Data not saved.');
  const saved = requests.find(({ path }) => path.endsWith('partner/x1/front'));
  // The record came with t1; t2 was added and t1 removed, which leaves t2 alone, as an id. The
  // sessions and exhibitorAccounts of the loaded record must be gone.
  expect(JSON.parse(String(saved?.body))).toEqual({ ...exhibitor, eventThemes: ['t2'] });

  // The failed save must leave the form counted as changed, or this push would go through without
  // the question.
  act(() => history.push('/demo/elsewhere'));
  await screen.findByText('Unsaved changes');
  expect(history.location.pathname).toBe('/demo/partner-workspace/x1');
  await click('.confirmmodal-actions > :last-child');
  await waitFor(() => expect(history.location.pathname).toBe('/demo/elsewhere'));
});

it('keeps what a colleague has changed since the form was opened', async () => {
  // The api function reads this on every request, so a later assignment changes what the server
  // holds while the open form keeps its copy.
  let name = 'Before';
  const { requests } = await openProfile({
    api({ path }) {
      const response = responses.find(([end]) => path.endsWith(end))?.[1];
      return path.endsWith('expand=eventThemes') ? [{ ...exhibitor, eventThemes: [water], name }] : response;
    },
  });
  name = 'After';
  await click('.pseudoinput');
  await click(await screen.findByRole('button', { name: 'Soil' }));
  await click('[data-role=submit]');
  const saved = () => requests.find(({ path }) => path.endsWith('partner/x1/front'));
  await waitFor(() =>
    expect(JSON.parse(String(saved()?.body))).toMatchObject({ name: 'After', eventThemes: ['t1', 't2'] }),
  );
});

it('lets go without a question once a change was taken back', async () => {
  const { history } = await openProfile();
  await click('.pseudoinput');
  await click(await screen.findByRole('button', { name: 'Soil' }));
  await click(screen.getByRole('button', { name: 'Soil', pressed: true }));
  act(() => history.push('/demo/elsewhere'));
  // Checked without waiting, because a question would have held the path back.
  expect(history.location.pathname).toBe('/demo/elsewhere');
});

it('lets a reader change nothing', async () => {
  await openProfile({ roles: ['READER'] });
  expect(document.querySelector('.partnerprofile button:enabled')).toBeNull();
});
