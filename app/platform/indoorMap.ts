import type { IndoorMapPlugin } from './plugins.ts';
import { plugin } from './shell.ts';

/** Shows the venue's map above the app. A browser has none. */
export function getIndoorMap(): IndoorMapPlugin | undefined {
  return plugin('indoorMap');
}
