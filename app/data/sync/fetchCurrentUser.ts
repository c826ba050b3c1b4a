/*
 * Fetches the signed-in user's record from the server without losing what was changed on the
 * device. `fetchCurrentUser` hands its request to `withLocalChanges`, which has unsent queue
 * messages replayed onto the response through `replayProfileChange`, then lays over it the fields
 * that changed in the state while the request ran.
 */
import { fetchOwnRecord, notificationPreferencesOf } from '#app/data/endpoints/ownRecord.ts';
import type { AppQueueMessage } from '#app/data/queue/queueMessages.ts';
import { changedSettings } from '#app/data/queue/settingsChange.ts';
import { withUnsentActions } from '#app/data/queue/unsentActions.ts';
import { changedFields, mergeChanges } from '#app/helpers/records/mergeChanges.ts';
import type { OpenRecord, UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { GetState } from '#app/types/state.ts';

const accountExpands = [
  'exhibitorAccounts',
  'exhibitorAccounts.exhibitor',
  'exhibitorAccounts.exhibitor.badgeQuotaInfos',
];

export function replayProfileChange(detail: UserDetail, { type, payload }: AppQueueMessage): UserDetail {
  switch (type) {
    case 'allownetworking':
      return { ...detail, allowNetworking: payload.allowNetworking };
    case 'networkingpreferences':
      return { ...detail, preferences: changedSettings(payload, detail.preferences) };
    case 'notificationspreferences':
      return {
        ...detail,
        notificationPreferences: { ...changedSettings(payload, notificationPreferencesOf(detail)) },
      };
    case 'userprofileinfos': {
      const { earlier, personInfos } = payload;
      // Without the earlier values there is nothing to compare with, so all of `personInfos`
      // replaces the fetched fields.
      if (!earlier) return { ...detail, ...personInfos };
      // The values from before the edit go in as well, so that the edit can be told apart from
      // fields the user left alone.
      return mergeChanges<OpenRecord>(earlier, personInfos, detail) as UserDetail;
    }
    default:
      return detail;
  }
}

/**
 * Makes a request that returns the signed-in user's record, and reapplies the local changes that the response may not
 * reflect. Resolves with undefined if the response holds no record.
 */
export async function withLocalChanges(
  eventId: string,
  getState: GetState,
  request: () => Promise<UserDetail | null | undefined>,
): Promise<UserDetail | undefined> {
  const localDetail = () => getState().user.currentUser?.detail;
  // A copy, because a later change made in place would otherwise alter both sides of the
  // comparison and go unnoticed.
  const before = structuredClone(localDetail());
  const response = await withUnsentActions(eventId, request, replayProfileChange);
  if (!response?.id) return undefined;
  // Read again after the wait. If someone else has signed in since, or nobody was signed in
  // before, the ids don't match and the response is returned as it is.
  const after = localDetail();
  // What was saved while the request was in flight, such as the profile form, is newer than the response.
  return before && after?.id === before.id ? { ...response, ...changedFields(after, before) } : response;
}

export async function fetchCurrentUser(
  rm: RequestManagers,
  eventId: string,
  getState: GetState,
): Promise<UserDetail> {
  const detail = await withLocalChanges(eventId, getState, () =>
    fetchOwnRecord(rm, getState().i18n, accountExpands, 5000),
  );
  if (!detail) throw new Error('the server has no user for this account');
  return detail;
}
