import { isRefusal } from '#app/helpers/refusal.ts';
import {
  personalTabPrefix,
  readTabText,
  removeTabKey,
  writeTabText,
} from '#app/helpers/storage/keyValueStorage.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { registeredApi } from '../shared/registeredApi.ts';

/** Holds the badge of a request until the server has responded to it, so that a reload doesn't forget it. */
const sentBadgeKey = `${personalTabPrefix}unregister`;

/**
 * Resolves with whether the badge is no longer registered. The server refuses a badge that isn't, so a refusal after a
 * lost response means that the lost request was carried out. A visitor has no other way to ask.
 */
export async function unregisterBadge(
  rm: RequestManagers,
  badgeId: string,
  isRepeat = readTabText(sentBadgeKey) === badgeId,
): Promise<boolean> {
  writeTabText(sentBadgeKey, badgeId);
  try {
    const response = await registeredApi.unregisterByBadgeId(rm, badgeId);
    removeTabKey(sentBadgeKey);
    return isRepeat || Boolean(response?.unregistered);
  } catch (error) {
    const isRefused = isRefusal(error);
    if (isRefused) removeTabKey(sentBadgeKey);
    if (isRefused || isRepeat) throw error;
    return unregisterBadge(rm, badgeId, true);
  }
}
