/*
 * Checks that dismissing queues one message for each notification still shown, and none twice. The
 * dismissals run against real local notifications of a signed-in test person, and the queued ids
 * are compared.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { getNotifications } from '#app/data/storage/notificationsDb.ts';
import { signInPerson, useDevice } from '#app/testing/fakeUser.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { getQueuedByType } from '../actionQueueService.ts';
import { notifActions } from './notificationActions.ts';

afterEach(() => vi.unstubAllGlobals());

it('dismisses the notifications related to one entity, then the rest', async () => {
  useDevice();
  const managers = { apiv2: { eventId: 'notified' } } as RequestManagers;
  const { dispatch } = await signInPerson({ id: 'ada' }, managers);
  // Event and person have to match the sign-in above, or the actions would read another set of
  // notifications.
  const { notifications } = await getNotifications('notified', 'ada');
  notifications.insert({ id: '1', relatedToKind: 'DiscussionThread', relatedToId: 'T' });
  notifications.insert({ id: '2', relatedToKind: 'DiscussionThread', relatedToId: 'U' });
  notifications.insert({ id: '3', dismissed: true });
  const dismissed = () => getQueuedByType('dismissnotification').map(({ payload }) => payload.notificationId);

  await dispatch(notifActions.dismissBy('DiscussionThread', 'T'));
  // Finds nothing more, since the first call has removed '1' locally.
  await dispatch(notifActions.dismissBy('DiscussionThread', 'T'));
  expect(dismissed()).toEqual(['1']);
  await dispatch(notifActions.dismissAll());
  // '3' was dismissed from the start and is never queued.
  expect(dismissed()).toEqual(['1', '2']);
});
