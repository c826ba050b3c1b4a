import { readCookie, writeCookie } from '#app/helpers/storage/cookies.ts';

/** The visitor's answer about trackers: one cookie per event or root website. */

export interface TrackingConsent {
  state?: string;
  /** When the answer was given, as ISO text. */
  consent?: string;
}

const daysKept = 390;

const cookieName = (id: string) => `hasConsentFor${id}`;

/** Any cookie value counts as an answer, even in another format. */
export function readConsent(id: string | null | undefined): TrackingConsent | undefined {
  const text = id ? readCookie(cookieName(id)) : undefined;
  if (text === undefined) return undefined;
  return Object.fromEntries(text.split('|').map((field) => field.split('#')));
}

export function writeConsent(id: string, accepted: boolean): Required<TrackingConsent> {
  const answer = { state: accepted ? 'accepted' : 'denyed', consent: new Date().toISOString() };
  writeCookie(cookieName(id), `state#${answer.state}|consent#${answer.consent}`, { days: daysKept });
  return answer;
}
