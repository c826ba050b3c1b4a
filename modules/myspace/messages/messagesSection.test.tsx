// @vitest-environment jsdom
import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import type { MySpaceSectionProps } from '../mySpaceTypes.ts';
import { loadMySpaceMessages } from './messagesSection.tsx';

// Both cases start from a URL that names "linked". Only the thread that arrives during the sync
// differs: the named one, or another that leaves the name without a match.
test.each([
  ['brings the linked discussion', 'linked', 'linked'],
  ['does not bring it', 'other', 'newest'],
])('opens no other discussion during a sync that %s', async (_case, received, opened) => {
  const location = { search: '?discussion=linked' };
  const Messages = await loadMySpaceMessages();
  const { store, userData, history } = await renderInApp(
    (inputs) => (
      <Messages {...({ ...inputs, location, visualstate: ['M'] } as unknown as MySpaceSectionProps)} />
    ),
    { user: { id: `reader of ${opened}` }, path: `/demo/me/messages${location.search}` },
  );
  const threads = userData.discussionThreads;
  const setSyncing = (payload: boolean) =>
    act(async () => store.dispatch({ type: 'METADATA_USERSYNC', payload }));
  await setSyncing(true);
  // "newest" is the obvious fallback, yet the URL must stay as it is while the sync is running.
  threads.insert({ id: 'newest', lastMessageDate: '2030-01-02T10:00:00' });
  await act(async () => store.dispatch({ type: 'USER_DATACHANGED' }));
  expect(history.location.search).toBe(location.search);
  // Inserted without a USER_DATACHANGED, so the end of the sync alone has to make the view look
  // the thread up again.
  threads.insert({ id: received });
  await setSyncing(false);
  expect(history.location.search).toBe(`?discussion=${opened}`);
});
