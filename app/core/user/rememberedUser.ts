import { readJson, readText, removeKey, writeJson, writeText } from '#app/helpers/keyValueStorage.ts';
import type { UserDetail } from '#app/types/records.ts';

/**
 * Who was signed in to an event last, kept on the device, so that the event opens for them without asking the
 * server.
 */

const idKey = (eventId: string) => `${eventId}-currentuser`;
const detailKey = (eventId: string) => `${eventId}-currentuser-details`;
const subjectKey = (eventId: string) => `${eventId}-currentuser-subject`;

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
 * The person's id in the event, for the account that is signed in. Phones are shared: what another account left
 * behind is forgotten.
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
