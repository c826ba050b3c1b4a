/*
 * Sets up the opt-out page for unregistering a badge, with its texts, icon and send function. The
 * latter repeats a request once after a lost response and takes a response to the repeat as
 * success, so the page needs no handling for that.
 */
import { OptOutPage, type OptOutRouteProps } from './OptOutPage.tsx';
import { unregisterBadge } from './unregisterBadge.ts';

export function UnregisterPage({ event, user }: OptOutRouteProps) {
  return (
    <OptOutPage
      event={event}
      user={user}
      className="unregisterpage"
      icon="velmar-calendar-x"
      confirm={{
        titleTextKey: 'networking.me.profile.unregister.confirm.title',
        messageTextKey: 'networking.me.profile.unregister.confirm.message',
      }}
      done={{
        titleTextKey: 'networking.me.profile.unregister.unregistered.title',
        messageTextKey: 'networking.me.profile.unregister.unregistered.message',
      }}
      actionTextKey="networking.me.profile.unregister.action"
      failureTextKey="networking.me.profile.unregister.failed"
      send={unregisterBadge}
    />
  );
}
