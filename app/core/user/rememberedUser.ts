import { deleteUserDatabases } from '#app/data/storage/browserDatabaseAdapter.ts';
import { clearPersonalCookies } from '#app/helpers/storage/cookies.ts';
import {
  readJson,
  readText,
  removeKey,
  storageKeys,
  writeJson,
  writeText,
} from '#app/helpers/storage/keyValueStorage.ts';
import type { UserDetail } from '#app/types/records.ts';

/** Caches each event's last signed-in user on the device, so that the event opens without a request. */

const idKey = (eventId: string) => `${eventId}-currentuser`;
const detailKey = (eventId: string) => `${eventId}-currentuser-details`;
const subjectKey = (eventId: string) => `${eventId}-currentuser-subject`;

export const isRememberedUserKey = (key: string): boolean => key.includes('-currentuser');

export function rememberUserId(eventId: string, userId: string): void {
  writeText(idKey(eventId), userId);
}

export function rememberDetail(eventId: string, detail: UserDetail): void {
  writeJson(detailKey(eventId), detail);
}

export function getRememberedDetail(eventId: string): UserDetail | undefined {
  return readJson<UserDetail>(detailKey(eventId));
}

/**
 * Removes what the event's last user has left. A sign-in can end without a sign-out: the browser may lose the tokens
 * alone, and another tab may save its user's data late.
 */
export function forgetUser(eventId: string): void {
  const drafts = `survey#temp#${readText(idKey(eventId))}#`;
  for (const key of storageKeys()) {
    if (key.startsWith(idKey(eventId)) || key.startsWith(drafts)) removeKey(key);
  }
  deleteUserDatabases(eventId);
}

/**
 * Returns the user's id in the event for the signed-in account. Phones can be shared, so another account's user is
 * forgotten.
 */
export function getRememberedId(eventId: string, subject: string): string {
  const known = readText(subjectKey(eventId));
  if (known && known !== subject) {
    forgetUser(eventId);
    clearPersonalCookies();
  }
  writeText(subjectKey(eventId), subject);
  return readText(idKey(eventId)) || subject;
}
