import { personApi } from '#app/data/endpoints/personApi.ts';
import type { AppQueueMessage } from '#app/data/queue/queueMessages.ts';
import { withUnsentActions } from '#app/data/queue/unsentActions.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { GetState } from '#app/types/state.ts';

const accountExpands = [
  'exhibitorAccounts',
  'exhibitorAccounts.exhibitor',
  'exhibitorAccounts.exhibitor.badgeQuotaInfos',
];

/** Settings that the user can change locally, sometimes bypassing the queue. */
export const userSettings = ['allowNetworking', 'preferences', 'notificationPreferences'] as const;

function replayProfileChange(detail: UserDetail, { type, payload }: AppQueueMessage): UserDetail {
  switch (type) {
    case 'allownetworking':
      return { ...detail, allowNetworking: payload.allowNetworking };
    case 'networkingpreferences':
      return { ...detail, preferences: payload.prefs };
    case 'notificationspreferences':
      return { ...detail, notificationPreferences: { ...payload.prefs } };
    case 'userprofileinfos':
      return { ...detail, ...payload.personInfos };
    default:
      return detail;
  }
}

/**
 * Fetches the signed-in user's record and reapplies the local changes that the server has not received yet.
 */
export async function fetchCurrentUser(
  rm: RequestManagers,
  eventId: string,
  getState: GetState,
): Promise<UserDetail> {
  const { currentLanguageCode, currentDateDisplayLanguageCode } = getState().i18n;
  const language = currentLanguageCode ?? 'en';
  const dateLanguage = currentDateDisplayLanguageCode ?? language;
  const localDetail = () => getState().user.currentUser?.detail;
  const localSettings = () => userSettings.map((setting) => JSON.stringify(localDetail()?.[setting]));

  const before = localSettings();
  const request = () => personApi.me(rm, language, dateLanguage, accountExpands, 5000);
  const response = await withUnsentActions(eventId, request, replayProfileChange);
  if (!response?.id) throw new Error('the server has no user for this account');
  const after = localSettings();
  const changed = userSettings.filter((_setting, index) => after[index] !== before[index]);
  return {
    ...response,
    ...Object.fromEntries(changed.map((setting) => [setting, localDetail()?.[setting]])),
  };
}
