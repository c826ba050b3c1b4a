// @vitest-environment jsdom
import '../module.networking.ts';
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { click } from '#app/testing/interactions.ts';
import { renderBloc } from '#app/testing/renderInApp.tsx';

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
    api: ({ path }) => ({ data: path.endsWith('/partner/x1/businessmeeting/person/query') ? [entity] : [] }),
  });
  await click(await screen.findByRole('button', { name: 'Meet' }));
  await click(await screen.findByRole('button', { name: 'Validate' }, { timeout: 10_000 }));

  const sent = requests.find(({ path }) => path.endsWith('/partner/x1/businessmeeting'));
  expect(JSON.parse(String(sent?.body))).toMatchObject({ personId: 'p2', title: 'Meeting Looms/Engines' });
});
