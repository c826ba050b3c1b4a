import { delay } from '#app/helpers/async/delay.ts';
import { getLogger } from '#app/helpers/logging.ts';

/** The font weights of text, of buttons and of titles. */
const weights = [400, 700, 900];

/** About as long as a slow phone takes to render the page, in milliseconds. The splash still covers it then. */
const renderingTime = 300;

/**
 * Loads the fonts, and the template icons once the page is there. Call it when the content is on the device: on a slow
 * network they would take half a second from a first sync.
 */
export async function preloadPageAssets(): Promise<void> {
  try {
    const fonts = weights.map((weight) => document.fonts?.load(`${weight} 1em Lato`));
    const icons = delay(renderingTime).then(() => import('virtual:icons/templateIcons.css'));
    await Promise.all([...fonts, icons]);
  } catch (error) {
    getLogger('UI').warn('cannot load the icons and fonts of pages', error);
  }
}
