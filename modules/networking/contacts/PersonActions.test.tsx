// @vitest-environment jsdom
import '../module.networking.ts';
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { click } from '#app/testing/interactions.ts';
import { renderBloc } from '#app/testing/renderInApp.tsx';

// The two business meeting flags put a single entry in the footer, which opens the dialog for the
// exhibitor of the workspace. `Validate` then posts the request.
it('requests a business meeting on behalf of the exhibitor', async () => {
  const entity = { id: 'p2', company: 'Engines' };
  const workspace = {
    exhibitor: { id: 'x1', name: 'Looms' },
    exhibitorAccount: { id: 'a1', exhibitorId: 'x1' },
  };
  const { requests } = await renderBloc('entitydetail', {
    entity,
    entityKind: 'Person',
    properties: { template: { type: 'EntityActions' } },
    inputs: { customcontext: { ...workspace, fromBusinessMeetings: true, canContactBusinessMeeting: true } },
    // The exhibitor's person query is the one request that finds somebody. Others get an empty
    // list.
    api: ({ path }) => ({ data: path.endsWith('/partner/x1/businessmeeting/person/query') ? [entity] : [] }),
  });
  await click(await screen.findByRole('button', { name: 'Meet' }));
  // The longer timeout allows the dialog more than the default second to appear.
  await click(await screen.findByRole('button', { name: 'Validate' }, { timeout: 10_000 }));

  const sent = requests.find(({ path }) => path.endsWith('/partner/x1/businessmeeting'));
  // The proposed title joins the exhibitor's name and the person's company, here Looms and
  // Engines.
  expect(JSON.parse(String(sent?.body))).toMatchObject({ personId: 'p2', title: 'Meeting Looms/Engines' });
});

// The accepted request makes the two contacts, so the message button shows, but the user data
// holds no thread. The click syncs, still finds none and ends in the toast.
it('says that the discussion with a new contact is not there yet, after asking the server for it', async () => {
  const { requests } = await renderBloc('entitydetail', {
    entity: { id: 'p2', allowNetworking: true },
    entityKind: 'Person',
    event: { configuration: { networking: { hasNetworking: true } } },
    user: { id: 'new-contact', allowNetworking: true },
    userData: { receivedContactRequests: [{ id: 'r1', personId: 'p2', status: 'Accepted' }] },
    properties: { template: { type: 'EntityActions' } },
    api: () => [],
  });
  await click(await screen.findByRole('button', { name: 'Send a message' }));
  await screen.findByText(/^The discussion isn’t ready yet/);
  // The toast alone would not tell whether the server had been asked.
  expect(requests.length).toBeGreaterThan(0);
});
