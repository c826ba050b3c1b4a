// @vitest-environment jsdom
import '../module.networking.ts';
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { getQueuedByType } from '#app/data/queue/actionQueueService.ts';
import type { AppQueueMessage, QueuedMessage } from '#app/data/queue/queueMessages.ts';
import { renderBloc } from '#app/testing/renderInApp.tsx';

// Replaces only the lookup of queued messages; the rest of the queue service stays real.
vi.mock(import('#app/data/queue/actionQueueService.ts'), async (original) => ({
  ...(await original()),
  getQueuedByType: vi.fn(),
}));

// The flag stands for the server's knowledge of the consent. It turns while the first request is
// answered, so `fetchPage` finds a queued message before the request and none after it.
test('the list is requested again when the consent reaches the server during the request', async () => {
  let isConsentKnown = false;
  vi.mocked(getQueuedByType).mockImplementation(() =>
    isConsentKnown ? [] : [{} as QueuedMessage & AppQueueMessage],
  );
  // The user has already joined, so an empty list is not replaced by the offer.
  await renderBloc('attendeeslist', {
    user: { isRegistered: true, allowNetworking: true },
    properties: { template: { type: 'div' } },
    api({ path }) {
      if (!path.includes('person/front/query')) return undefined;
      // Chosen before the flag turns: the first answer is empty and only a second request can
      // bring the one result.
      const page = isConsentKnown ? [{ id: 'bo' }] : [];
      isConsentKnown = true;
      return { page, totalCount: page.length };
    },
  });
  expect(await screen.findByText('Results: 1')).toBeTruthy();
});

// All three users have not joined. One result is a directory if it is somebody else, but counts as
// empty if its id is the user's own, "al".
test.each([
  ['the directory', [{ id: 'bo' }], 'Results: 1'],
  ['an offer to join in place of an empty one', [], 'Activate the networking'],
  ['an offer to join in place of a list of themselves', [{ id: 'al' }], 'Activate the networking'],
])('who has not joined the networking gets %s', async (_what, page, text) => {
  await renderBloc('attendeeslist', {
    user: { id: 'al', isRegistered: true, allowNetworking: false },
    event: { configuration: { networking: { hasNetworking: true } } },
    properties: { template: { type: 'div' } },
    api: ({ path }) => (path.includes('person/front/query') ? { page, totalCount: page.length } : undefined),
  });
  expect(await screen.findByText(text)).toBeTruthy();
});
