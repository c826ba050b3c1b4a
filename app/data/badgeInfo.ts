/** What the codes on badges say: QR codes, in-app routes, and the labels that NFC tags carry. */

export type BadgeInfo = { eventId: string; badgeId: string } | { badgeRef: string };

/** Where printed badges lead people who scan them with their phone's camera. */
export const shortLinkHost = 'badge.example.com';

const identifier = String.raw`\w{8}-\w{4}-\w{4}-\w{4}-\w{12}`;
const host = shortLinkHost.replaceAll('.', String.raw`\.`);
const shortLink = new RegExp(`^http://${host}/e/(${identifier})/(${identifier})`);
const badgeRoute = new RegExp(`^/vqr/(${identifier})`);

/** The code that a badge shows. Its plain http scheme keeps it short, and badges in use already have it. */
export function badgeLink(eventId: string, badgeId: string): string {
  return `http://${shortLinkHost}/e/${eventId}/${badgeId}`;
}

export function isBadgeValid(code: string): boolean {
  return shortLink.test(code);
}

export function getLabelId(code: string): string | null {
  return /\w{8}$/.exec(code)?.[0] ?? null;
}

/** Never nothing: a code that says nothing known is a reference itself. */
export function getBadgeInfo(code: string, currentEventId: string, acceptLabelId = false): BadgeInfo {
  const [, eventId, badgeId] = shortLink.exec(code) ?? [];
  if (eventId && badgeId) return { eventId, badgeId };
  const [, routeBadgeId] = badgeRoute.exec(code) ?? [];
  if (routeBadgeId) return { eventId: currentEventId, badgeId: routeBadgeId };
  const label = acceptLabelId ? getLabelId(code) : null;
  return { badgeRef: label ?? /\w{50}$/.exec(code)?.[0] ?? code };
}
