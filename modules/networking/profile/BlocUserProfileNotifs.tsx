/*
 * Shows the notification switches and saves them together. The switches edit a draft that starts
 * from the user's record, and saving dispatches the new preferences along with the earlier ones.
 * The main switch governs the two detailed ones, which are visible only while it is on.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { notificationPreferencesOf } from '#app/data/endpoints/ownRecord.ts';
import type { NotificationPreferences } from '#app/data/endpoints/personApi.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { saveNotificationPreferences } from '../shared/profile/notificationPreferences.ts';
import { useSaveToast } from '../shared/profile/useSaveToast.ts';
import { ProfilePanel, SwitchRow } from './ProfilePanel.tsx';
import type { ProfilePanelInputs } from './profileTypes.ts';
import { useSettingsDraft } from './useSettingsDraft.ts';

/**
 * Mail alerts are absent here, so switching off notifications leaves them as they are.
 */
const allOff = { allowNotifications: false, notifyOnContactRequest: false, notifyOnMessage: false };

export function BlocUserProfileNotifs({ detail }: ProfilePanelInputs) {
  const { translate } = useI18nResource();
  const dispatch = useAppDispatch();
  const toast = useSaveToast();
  const { draft, change, panelProps } = useSettingsDraft(
    notificationPreferencesOf(detail),
    async (prefs, before) => {
      await dispatch(saveNotificationPreferences(prefs, before));
      toast.saved('info');
    },
  );
  // Each row changes its own key, except that switching off the main one applies `allOff`.
  // Switching it on again sets only `allowNotifications`, so the two detailed rows come back
  // switched off.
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
