import type { UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { I18nState } from '#app/types/texts.ts';
import { type NotificationPreferences, personApi } from './personApi.ts';

/**
 * Fetches the signed-in user's record, which also tells the server which languages they read. Rejects without one:
 * a change that is laid over an empty record removes the rest.
 */
export async function fetchOwnRecord(
  rm: RequestManagers,
  { currentLanguageCode, currentDateDisplayLanguageCode }: I18nState,
  expands?: readonly string[],
  timeout?: number,
): Promise<UserDetail> {
  const language = currentLanguageCode ?? 'en';
  const dateLanguage = currentDateDisplayLanguageCode ?? language;
  const detail = await personApi.me(rm, language, dateLanguage, expands, timeout);
  if (!detail?.id) throw new Error('the server has no user for this account');
  return detail;
}

/** A user who has never chosen gets every notification. */
export function notificationPreferencesOf(detail: UserDetail | null | undefined): NotificationPreferences {
  const stored = detail?.notificationPreferences;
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
