import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { NotificationPreferences } from '#app/data/endpoints/personApi.ts';
import { actions as actionQueueActions } from '#app/data/queue/actionQueueService.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { UserDetail } from '#app/types/records.ts';
import { useSaveToast } from '../shared/profile/useSaveToast.ts';
import { ProfilePanel, SwitchRow } from './ProfilePanel.tsx';
import type { ProfilePanelInputs } from './profileTypes.ts';
import { useSettingsDraft } from './useSettingsDraft.ts';

/** A user who has never chosen gets every notification. */
function preferencesOf({ notificationPreferences: stored }: UserDetail): NotificationPreferences {
  const isOn = (key: keyof NotificationPreferences) => !stored || Boolean(stored[key]);
  return {
    allowMailAlerts: isOn('allowMailAlerts'),
    allowNotifications: isOn('allowNotifications'),
    notifyOnContactRequest: isOn('notifyOnContactRequest'),
    notifyOnMessage: isOn('notifyOnMessage'),
    allowMailWhenInvitedHasAttended: stored?.allowMailWhenInvitedHasAttended !== false,
    allowMailWhenInvitedIsRegistered: stored?.allowMailWhenInvitedIsRegistered !== false,
  };
}

const allOff = { allowNotifications: false, notifyOnContactRequest: false, notifyOnMessage: false };

export function BlocUserProfileNotifs({ detail }: ProfilePanelInputs) {
  const { translate } = useI18nResource();
  const { notificationsPreferences } = useBoundActions(actionQueueActions);
  const toast = useSaveToast();
  const { draft, change, panelProps } = useSettingsDraft(preferencesOf(detail), async (prefs) => {
    await notificationsPreferences(
      prefs.allowMailAlerts,
      prefs.allowNotifications,
      prefs.notifyOnContactRequest,
      prefs.notifyOnMessage,
      prefs.allowMailWhenInvitedHasAttended,
      prefs.allowMailWhenInvitedIsRegistered,
    );
    toast.saved('info');
  });
  const row = (key: keyof NotificationPreferences, label: string) => (
    <SwitchRow
      label={label}
      checked={draft[key]}
      onChange={(isOn) => change(key === 'allowNotifications' && !isOn ? allOff : { [key]: isOn })}
    />
  );

  return (
    <ProfilePanel className="userprofilenotifs" {...panelProps}>
      <div className="switchrows">
        {row('allowMailAlerts', translate('userprofile.notifs.allowemail'))}
        {row('allowNotifications', translate('userprofile.notifs.allow'))}
        {draft.allowNotifications && (
          <>
            {row('notifyOnContactRequest', translate('userprofile.notifs.allowforcontactrequest'))}
            {row('notifyOnMessage', translate('userprofile.notifs.allowformessages'))}
          </>
        )}
      </div>
    </ProfilePanel>
  );
}
