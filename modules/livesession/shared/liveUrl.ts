import { getAbsoluteUrl } from '#app/helpers/urls/urls.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { UrlService } from '#app/types/pages.ts';

const pages = { attendee: 'livesession', wall: 'livesessionwall' };

/**
 * The URL at which other devices open a live's attendee page or second screen. They can't reach the pages of a phone
 * shell, so there it is below the event's public URL.
 */
export function liveUrl(
  kind: keyof typeof pages,
  liveId: string,
  { pageUrl }: UrlService,
  computedUrl: string | undefined,
  withoutLanguage = false,
): string {
  const path = `${pages[kind]}/${encodeURIComponent(liveId)}${kind === 'wall' ? '?_chromeless=1' : ''}`;
  if (isInShell() && computedUrl) return `${computedUrl.replace(/\/$/, '')}/${path}`;
  return getAbsoluteUrl(pageUrl(path, withoutLanguage));
}
