/*
 * Sets up the opt-out page for switching off the notifications of a badge. The request goes
 * straight to the API without a repeat here, so a lost response shows the failure text and the
 * visitor has to press again. An empty response gives undefined, which the page treats as refused.
 */
import { registeredApi } from '../shared/registeredApi.ts';
import { OptOutPage, type OptOutRouteProps } from './OptOutPage.tsx';

export function UnsuscribeNotificationsPage({ event, user }: OptOutRouteProps) {
  return (
    <OptOutPage
      event={event}
      user={user}
      className="unsuscribepage"
      icon="velmar-bell-off"
      confirm={{
        titleTextKey: 'networking.me.profile.unsuscribenotifications.confirm.title',
        messageTextKey: 'networking.me.profile.unsuscribenotifications.confirm.message',
      }}
      done={{
        titleTextKey: 'networking.me.profile.unsuscribenotifications.title',
        messageTextKey: 'networking.me.profile.unsuscribenotifications.message',
      }}
      actionTextKey="networking.me.profile.unsuscribenotifications.action"
      failureTextKey="registration.optout.mailsfailed"
      send={async (rm, badgeId) => (await registeredApi.unsuscribeNotifications(rm, badgeId))?.unsuscribed}
    />
  );
}
