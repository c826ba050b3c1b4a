/** The content of a badge code: a QR code, an in-app route, or the label of an NFC tag. */

export type BadgeInfo = { eventId: string; badgeId: string } | { badgeRef: string };

/** The host that a printed badge opens when it is scanned with the phone's camera app. */
export const shortLinkHost = 'badge.example.com';

const identifier = String.raw`\w{8}-\w{4}-\w{4}-\w{4}-\w{12}`;
const host = shortLinkHost.replaceAll('.', String.raw`\.`);
const shortLink = new RegExp(`^http://${host}/e/(${identifier})/(${identifier})`);
const badgeRoute = new RegExp(`^/vqr/(${identifier})`);

/** The URL in a badge's QR code. Plain http keeps it short, and badges in circulation already use it. */
export function badgeLink(eventId: string, badgeId: string): string {
  return `http://${shortLinkHost}/e/${eventId}/${badgeId}`;
}

/** @public Other builds call it. */
export function isBadgeValid(code: string): boolean {
  return shortLink.test(code);
}

export function getLabelId(code: string): string | null {
  return /\w{8}$/.exec(code)?.[0] ?? null;
}

/** A code in an unknown format is returned as the `badgeRef`. */
export function getBadgeInfo(code: string, currentEventId: string, acceptLabelId = false): BadgeInfo {
  const [, eventId, badgeId] = shortLink.exec(code) ?? [];
  if (eventId && badgeId) return { eventId, badgeId };
  const [, routeBadgeId] = badgeRoute.exec(code) ?? [];
  if (routeBadgeId) return { eventId: currentEventId, badgeId: routeBadgeId };
  const label = acceptLabelId ? getLabelId(code) : null;
  return { badgeRef: label ?? /\w{50}$/.exec(code)?.[0] ?? code };
}
