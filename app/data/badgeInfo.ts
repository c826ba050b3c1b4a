/** The content of a badge code: a QR code, an in-app route, or the label of an NFC tag. */

export type BadgeInfo = { eventId: string; badgeId: string } | { badgeRef: string };

const identifier = String.raw`\w{8}-\w{4}-\w{4}-\w{4}-\w{12}`;
const badgeIds = new RegExp(`^(${identifier})/(${identifier})`);
const badgeRoute = new RegExp(`^/vqr/(${identifier})`);

/** Plain http keeps a badge's QR code small, and badges in circulation already use it. */
const shortLink = () => `http://${window.velmar?.config?.shortLinkHost ?? 'badge.example.com'}/e/`;

/** The URL in a badge's QR code, which a phone's own camera app opens. */
export const badgeLink = (eventId: string, badgeId: string): string => `${shortLink()}${eventId}/${badgeId}`;

const readShortLink = (code: string) =>
  code.startsWith(shortLink()) ? badgeIds.exec(code.slice(shortLink().length)) : null;

/** @public Other builds call it. */
export function isBadgeValid(code: string): boolean {
  return readShortLink(code) !== null;
}

export function getLabelId(code: string): string | null {
  return /\w{8}$/.exec(code)?.[0] ?? null;
}

/** A code in an unknown format is returned as the `badgeRef`. */
export function getBadgeInfo(code: string, currentEventId: string, acceptLabelId = false): BadgeInfo {
  const [, eventId, badgeId] = readShortLink(code) ?? [];
  if (eventId && badgeId) return { eventId, badgeId };
  const [, routeBadgeId] = badgeRoute.exec(code) ?? [];
  if (routeBadgeId) return { eventId: currentEventId, badgeId: routeBadgeId };
  const label = acceptLabelId ? getLabelId(code) : null;
  return { badgeRef: label ?? /\w{50}$/.exec(code)?.[0] ?? code };
}
