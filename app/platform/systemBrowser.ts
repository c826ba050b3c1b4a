import { organiserUrl } from '#app/helpers/urls/urls.ts';
import { plugin } from './shell.ts';

/** Opens an organiser's URL outside the app: in the device's browser, or in another tab. */
export function openInSystemBrowser(givenUrl: string | null | undefined): void {
  const url = organiserUrl(givenUrl);
  if (!url) return;
  const browser = plugin('systemBrowser');
  if (browser) browser.open(url);
  else window.open(url, '_blank', 'noopener');
}
