/*
 * Turns notifications into rows that can be opened. For each one, `getTarget` works out a URL, a
 * function to run or nothing, from the related kind and id and from the user's own threads, and
 * the shared NotificationItem receives the result together with the callbacks. Targets are worked
 * out while rendering, not on click.
 */
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { PartBoundary } from '#app/pages/frame/PartBoundary.tsx';
import type { NotificationRowsProps } from '#app/shell/notifications/AppHeaderNotifs.tsx';
import { NotificationItem } from '#app/shell/notifications/NotificationItem.tsx';
import type { Notification } from '#app/types/records.ts';
import { contactRequestActions } from '../shared/contactRequestActions.ts';
import { networkingUrls } from '../shared/networkingUrls.ts';
import { findThreadWith } from '../shared/threads.ts';

const maxRows = 50;

/** The rows of the notification centre, each leading to what it is about. */
export function AppHeaderNotifsItems({ notifications, event, user, ...row }: NotificationRowsProps) {
  const dispatch = useAppDispatch();
  const urlservice = useInjected('urlservice');
  const userData = user.currentUser?.data;

  function getPersonUrl(personId: string, notificationType: string | undefined): string | undefined {
    switch (notificationType) {
      case 'ContactRequestAccepted': {
        // A private thread with the person is opened directly. If there is none, or no user data,
        // the link goes to the message page.
        const thread = userData && findThreadWith(userData, personId, event.detail?.timeZone);
        return thread
          ? networkingUrls.discussion(event, urlservice, thread.id)
          : networkingUrls.messages(event, urlservice);
      }
      // A declined request leaves nothing to open, so the row gets no target.
      case 'ContactRequestDeclined':
        return undefined;
      case 'NewContactRequest':
        return networkingUrls.invitations(event, urlservice, personId);
      default:
        return networkingUrls.personDetail(event, urlservice, personId);
    }
  }

  // A string is a page to go to, a function opens a discussion. Without a related id, or for
  // another kind, there is no target.
  function getTarget({ relatedToKind, relatedToId, notificationType }: Notification) {
    if (!relatedToId) return undefined;
    if (relatedToKind === 'Person') return getPersonUrl(relatedToId, notificationType);
    if (relatedToKind === 'Session') return urlservice.pageUrl(`session/${relatedToId}`);
    // Looked up before the row is drawn, so a thread that the user's data does not hold yields a
    // row without a target.
    const thread =
      relatedToKind === 'DiscussionThread'
        ? userData?.discussionThreads.findOne({ id: relatedToId })
        : undefined;
    return thread && (() => dispatch(contactRequestActions.showDiscussion(thread)));
  }

  // The boundary is set per row, so that one broken notification does not take the others down.
  return notifications.slice(0, maxRows).map((notification) => (
    <PartBoundary key={notification.id} name="notification" record={notification}>
      <NotificationItem
        notification={notification}
        target={getTarget(notification)}
        actionQueueActions={row.actionQueueActions}
        onHide={row.onHide}
      />
    </PartBoundary>
  ));
}
