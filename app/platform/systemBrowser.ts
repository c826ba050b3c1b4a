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

/** Opens links in organisers' and injected markup externally; otherwise they would replace the app's page. */
export function openExternalLinksOutside(): void {
  document.body.addEventListener('click', (event) => {
    // Already handled by the link itself.
    if (event.defaultPrevented || !(event.target instanceof Element)) return;
    const href = event.target.getAttribute('href') ?? '';
    const wantsWindow = ['blank', '_blank'].includes(event.target.getAttribute('target') ?? '');
    if (!href.startsWith('https://') && !(wantsWindow && href.startsWith('http://'))) return;
    event.preventDefault();
    openInSystemBrowser(href);
  });
}
