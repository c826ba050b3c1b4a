import { personalCookiePrefix, readCookie, writeCookie } from '#app/helpers/storage/cookies.ts';
import { readText, writeText } from '#app/helpers/storage/keyValueStorage.ts';
import { guid } from '#app/helpers/utils.ts';

/** Names this device's answers to one live, whether or not someone is signed in. A sign-out ends it. */
export function liveUserId(liveId: string): string {
  // The id comes from the URL and must not add attributes to the cookie.
  const name = `${personalCookiePrefix}${encodeURIComponent(liveId)}`;
  const known = readCookie(name) || readText(name);
  if (known) return known;
  const id = guid();
  writeCookie(name, id, { days: 7 });
  // Some web views keep no cookies for the phone shell's pages; each visit would then vote anew.
  if (readCookie(name) !== id) writeText(name, id);
  return id;
}
