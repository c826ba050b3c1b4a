const pages = { attendee: 'livesession', wall: 'livesessionwall' };

/**
 * The URL of a live's attendee page or second screen. A board in a browser keeps its own host and language; anywhere
 * else, and in the phone shell, it is below the event's public URL.
 */
export function liveUrl(
  kind: keyof typeof pages,
  liveId: string,
  computedUrl: string | undefined,
  currentUrl = window.location.href,
): string {
  const boardAt = currentUrl.indexOf('/livesessionboard/');
  const root = boardAt < 0 ? (computedUrl ?? new URL(currentUrl).origin) : currentUrl.slice(0, boardAt);
  const query = kind === 'wall' ? '?_chromeless=1' : '';
  return `${root.replace(/\/$/, '')}/${pages[kind]}/${encodeURIComponent(liveId)}${query}`;
}
