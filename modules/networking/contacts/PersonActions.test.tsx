// @vitest-environment jsdom
import '../module.networking.ts';
import { screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { click } from '#app/testing/interactions.ts';
import { renderBloc } from '#app/testing/renderInApp.tsx';
import { type BusinessMeetingArguments, contactRequestActions } from '../shared/contactRequestActions.ts';

it('requests a business meeting on behalf of the exhibitor', async () => {
  const send = vi.spyOn(contactRequestActions, 'sendBusinessMeetingRequest').mockReturnValue(() => {});
  const entity = { id: 'p2', company: 'Engines' };
  const exhibitor = { id: 'x1', name: 'Looms' };
  const { requests } = await renderBloc('entitydetail', {
    entity,
    entityKind: 'Person',
    properties: { template: { type: 'EntityActions' } },
    inputs: { customcontext: { fromBusinessMeetings: true, canContactBusinessMeeting: true, exhibitor } },
    api: () => ({ data: [entity] }),
  });
  await click(await screen.findByRole('button', { name: 'Meet' }));

  const [personId, , , , findPerson, , , getTitle] = send.mock.lastCall as BusinessMeetingArguments;
  expect([await findPerson(personId), getTitle?.(entity)]).toEqual([entity, 'Meeting Looms/Engines']);
  expect(requests.at(-1)?.path).toContain('/partner/x1/businessmeeting/person/query');
  expect(JSON.parse(String(requests.at(-1)?.body))).toMatchObject({ filters: { id: 'p2' } });
});
