// @vitest-environment jsdom
import '../module.networking.ts';
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { getQueuedByType } from '#app/data/queue/actionQueueService.ts';
import type { AppQueueMessage, QueuedMessage } from '#app/data/queue/queueMessages.ts';
import { renderBloc } from '#app/testing/renderInApp.tsx';

vi.mock(import('#app/data/queue/actionQueueService.ts'), async (original) => ({
  ...(await original()),
  getQueuedByType: vi.fn(),
}));

test('the list is requested again when the consent reaches the server during the request', async () => {
  let isConsentKnown = false;
  vi.mocked(getQueuedByType).mockImplementation(() =>
    isConsentKnown ? [] : [{} as QueuedMessage & AppQueueMessage],
  );
  await renderBloc('attendeeslist', {
    user: { isRegistered: true, allowNetworking: true },
    properties: { template: { type: 'div' } },
    api({ path }) {
      if (!path.includes('person/front/query')) return undefined;
      const page = isConsentKnown ? [{ id: 'bo' }] : [];
      isConsentKnown = true;
      return { page, totalCount: page.length };
    },
  });
  expect(await screen.findByText('Results: 1')).toBeTruthy();
});

test('who has not agreed to networking is asked to, and gets no directory', async () => {
  const { requests } = await renderBloc('attendeeslist', {
    user: { isRegistered: true, allowNetworking: false },
    event: { configuration: { networking: { hasNetworking: true } } },
    properties: { template: { type: 'div' } },
    api: ({ path }) =>
      path.includes('person/front/query') ? { page: [{ id: 'bo' }], totalCount: 1 } : undefined,
  });
  await screen.findByText('Activate the networking');
  expect(screen.queryByText('Results: 1')).toBeNull();
  expect(requests.filter(({ path }) => path.includes('person/front/query'))).toEqual([]);
});
