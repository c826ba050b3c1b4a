import type { InAppBrowserPlugin } from './plugins.ts';
import { plugin } from './shell.ts';

/** Shows other sites inside the app and reports the pages they load. Browsers use popups and iframes instead. */
export function getInAppBrowser(): InAppBrowserPlugin | undefined {
  return plugin('inAppBrowser');
}
