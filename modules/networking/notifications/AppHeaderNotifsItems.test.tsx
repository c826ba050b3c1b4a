// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { click, textsOf } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import type { Notification } from '#app/types/records.ts';
import { contactRequestActions } from '../shared/contactRequestActions.ts';
import { AppHeaderNotifsItems } from './AppHeaderNotifsItems.tsx';

/**
 * Participants carry nothing but an id, and the thread's id is on both the outer record and the
 * inner one.
 */
const thread = (id: string, ...people: string[]) => ({
  id,
  thread: { id, participants: people.map((personId) => ({ id: personId })) },
});

async function renderRows(notifications: Notification[]) {
  const id = crypto.randomUUID();
  // The same mocks are passed as props and returned, so a test can check what a click called.
  const row = { onHide: vi.fn(), actionQueueActions: { dismissNotification: vi.fn(async () => {}) } };
  const { history } = await renderInApp(
    (inputs) => <AppHeaderNotifsItems {...inputs} {...row} notifications={notifications} />,
    {
      user: { id },
      userData: { discussionThreads: [thread('group', id, 'bo', 'cy'), thread('private', id, 'bo')] },
    },
  );
  return { history, ...row };
}

// The user shares a private thread with bo but only the group with cy, so an accepted request from
// cy leads to the message page without a discussion.
it.each([
  ['Person', 'ContactRequestAccepted', 'bo', '/chat?discussion=private'],
  ['Person', 'ContactRequestAccepted', 'cy', '/chat'],
  ['Person', 'NewContactRequest', 'bo', '/contacts?from=bo'],
  ['Person', 'none', 'bo', '/attendee/bo'],
  ['Session', 'none', 's1', '/session/s1'],
])('%s %s about %s opens %s and is dismissed', async (relatedToKind, notificationType, relatedToId, url) => {
  const row = await renderRows([{ id: 'n', relatedToKind, notificationType, relatedToId }]);
  await click('.detail');
  const { pathname, search } = row.history.location;
  expect(pathname + search).toBe(`/demo${url}`);
  // The dismissal may come after the click has returned, so it is polled for.
  await expect.poll(() => row.actionQueueActions.dismissNotification).toHaveBeenCalledWith(['n']);
  expect(row.onHide).toHaveBeenCalled();
});

it('leaves out only the notification whose text is none', async () => {
  // An object is not a text that React can render. Each row has its own boundary, so the second
  // one must still appear.
  await renderRows([
    { id: 'odd', message: {} as string },
    { id: 'sound', message: 'sound' },
  ]);
  expect(textsOf('.msgtext')).toEqual(['sound']);
});

it('opens a known discussion without dismissing its row, and lists 50 rows at most', async () => {
  // The component dispatches what showDiscussion returns, so the mock has to return a thunk, here
  // one that does nothing.
  const show = vi.spyOn(contactRequestActions, 'showDiscussion').mockReturnValue(() => {});
  // 3 + 57 = 60 notifications are cut to 50 rows. Only 'known' gets a target: the thread 'other'
  // is not among the user's, a declined request leads nowhere, and the rest have no related id.
  const { onHide } = await renderRows([
    { id: 'known', message: 'known', relatedToKind: 'DiscussionThread', relatedToId: 'group' },
    { id: 'unknown', relatedToKind: 'DiscussionThread', relatedToId: 'other' },
    { id: 'no', relatedToKind: 'Person', relatedToId: 'bo', notificationType: 'ContactRequestDeclined' },
    ...Array.from({ length: 57 }, (_, index) => ({ id: String(index) })),
  ]);
  expect(textsOf('.notificationitem')).toHaveLength(50);
  expect(textsOf('.notificationitem.clickable')).toEqual(['known']);
  await click('button.detail');
  expect(show.mock.lastCall?.[0].id).toBe('group');
  expect(onHide).toHaveBeenCalled();
  expect(textsOf('.dismissed')).toEqual([]);
});
