/*
 * Shows the current user's notification preferences as toggles and saves every flip at once, with
 * no submit step. The preferences are read from the user record on each render, and a change goes
 * out as a new object next to the old one. A rejected save ends in a toast.
 */
import { notificationPreferencesOf } from '#app/data/endpoints/ownRecord.ts';
import type { NotificationPreferences } from '#app/data/endpoints/personApi.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { isInShell } from '#app/platform/shell.ts';
import { saveNotificationPreferences } from '#modules/networking/shared/profile/notificationPreferences.ts';
import { useSaveToast } from '#modules/networking/shared/profile/useSaveToast.ts';
import type { MySpaceModuleProps } from '../mySpaceTypes.ts';
import { ProfileModule, SettingToggle } from './ProfileModule.tsx';

export function NotifsPrefs({ user, style }: MySpaceModuleProps) {
  const dispatch = useAppDispatch();
  const toast = useSaveToast();
  if (!user.currentUser) return null;
  const preferences = notificationPreferencesOf(user.currentUser.detail);
  const toggleOf = (key: keyof NotificationPreferences) => ({
    checked: preferences[key],
    // Passes the full set and not just the changed key: switching allowMailAlerts off sends a copy
    // with that key false and the rest as it was, followed by the untouched preferences.
    onChange: (isOn: boolean) =>
      dispatch(saveNotificationPreferences({ ...preferences, [key]: isOn }, preferences)).catch(toast.failed),
  });
  return (
    <ProfileModule className="notifspreferences" i18n="networking.me.profile.notifsprefs" style={style}>
      <SettingToggle i18n="networking.me.profile.notifsprefs.allowemail" {...toggleOf('allowMailAlerts')} />
      {isInShell() && (
        <SettingToggle i18n="networking.me.profile.notifsprefs.allow" {...toggleOf('allowNotifications')} />
      )}
    </ProfileModule>
  );
}
