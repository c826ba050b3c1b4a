/*
 * Fetches the signed-in person and lays the device's own recent choices over the server's answer.
 * Unsent queue messages are repeated on the answer through `repeatChoice`. Choices that change
 * while the request is under way are found by comparing the local detail before and after it, and
 * they win over the rest.
 */
import { personApi } from '#app/data/endpoints/personApi.ts';
import type { AppQueueMessage } from '#app/data/queue/queueMessages.ts';
import { withUnsent } from '#app/data/queue/unsentActions.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { GetState } from '#app/types/state.ts';

const accountExpands = [
  'exhibitorAccounts',
  'exhibitorAccounts.exhibitor',
  'exhibitorAccounts.exhibitor.badgeQuotaInfos',
];

/** What the person chooses on the device, not always through the queue. */
const choices = ['allowNetworking', 'preferences', 'notificationPreferences'] as const;

/**
 * Returns a new detail with the choice applied, or the same object for a message of another type.
 */
function repeatChoice(detail: UserDetail, { type, payload }: AppQueueMessage): UserDetail {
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

/** The signed-in person as the server knows them, with the choices that it can't know of yet. */
export async function askForPerson(
  rm: RequestManagers,
  eventId: string,
  getState: GetState,
): Promise<UserDetail> {
  const { currentLanguageCode, currentDateDisplayLanguageCode } = getState().i18n;
  const language = currentLanguageCode ?? 'en';
  const dateLanguage = currentDateDisplayLanguageCode ?? language;
  const localDetail = () => getState().user.currentUser?.detail;
  // Choices are compared as JSON text, so an equal copy doesn't count as a change.
  const localChoices = () => choices.map((choice) => JSON.stringify(localDetail()?.[choice]));

  // Must be read before the request starts, or a choice made during the request would go
  // unnoticed.
  const before = localChoices();
  const ask = () => personApi.me(rm, language, dateLanguage, accountExpands, 5000);
  const answer = await withUnsent(eventId, ask, repeatChoice);
  if (!answer?.id) throw new Error('the server knows nobody for this account');
  const after = localChoices();
  const changed = choices.filter((_choice, index) => after[index] !== before[index]);
  // If `allowNetworking` goes from true to false during the request, its text differs and the
  // local false replaces the server's value. Unchanged choices keep the value in `answer`.
  return { ...answer, ...Object.fromEntries(changed.map((choice) => [choice, localDetail()?.[choice]])) };
}
