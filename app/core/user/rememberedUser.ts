import { readJson, readText, removeKey, writeJson, writeText } from '#app/helpers/storage/keyValueStorage.ts';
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
 * Returns the user's id in the event for the signed-in account. Phones can be shared, so another account's cached
 * user is discarded.
 */
export function getRememberedId(eventId: string, subject: string): string {
  const known = readText(subjectKey(eventId));
  if (known && known !== subject) {
    removeKey(idKey(eventId));
    removeKey(detailKey(eventId));
  }
  writeText(subjectKey(eventId), subject);
  return readText(idKey(eventId)) || subject;
}
