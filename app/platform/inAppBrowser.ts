import type { InAppBrowserPlugin } from './plugins.ts';
import { plugin } from './shell.ts';

/** Shows other sites inside the app and tells which pages they load. A browser has popups and frames instead. */
export function getInAppBrowser(): InAppBrowserPlugin | undefined {
  return plugin('inAppBrowser');
}
