import { whenIdle } from '#app/helpers/async/whenIdle.ts';
import { getLogger } from '#app/helpers/logging.ts';

/** The font weights of text, of buttons and of titles. */
const weights = [400, 700, 900];

const warn = (error: unknown) => getLogger('UI').warn('cannot load the icons and fonts of pages', error);

/**
 * Loads the fonts, so that no text changes before the user's eyes, and the template icons. Call it once the content is on
 * the device: on a slow network they would take half a second from a first sync. After a first sync the icons still wait
 * until the browser is idle; later visits have them in the cache, and the navigation shows all its icons at once.
 */
export function preloadPageAssets(isFirstVisit: boolean): void {
  Promise.all(weights.map((weight) => document.fonts?.load(`${weight} 1em Lato`))).catch(warn);
  const loadIcons = () => {
    import('virtual:icons/templateIcons.css').catch(warn);
  };
  if (isFirstVisit) whenIdle(loadIcons);
  else loadIcons();
}
