import { safeExternalUrl } from '#app/helpers/utils.ts';
import { plugin } from './shell.ts';

/** Opens a URL outside the app: in the device's browser, or in another tab. */
export function openInSystemBrowser(untrustedUrl: string | null | undefined): void {
  const url = safeExternalUrl(untrustedUrl);
  if (!url) return;
  const browser = plugin('systemBrowser');
  if (browser) browser.open(url);
  else window.open(url, '_blank', 'noopener');
}
