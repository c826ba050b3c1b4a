import { whenIdle } from '#app/helpers/async/whenIdle.ts';
import { getLogger } from '#app/helpers/logging.ts';

/** Font weights of titles and buttons, preloaded to avoid a visible font swap. */
const titleWeights = [700, 900];

async function load(): Promise<void> {
  try {
    await import('virtual:icons/templateIcons.css');
    for (const weight of titleWeights) await document.fonts?.load(`${weight} 1em Lato`);
  } catch (error) {
    getLogger('UI').warn('cannot load the icons and fonts of pages', error);
  }
}

/**
 * Preloads the template icons and title fonts when the browser is idle. Call it once the content is on the device: on a
 * slow network they would take a third of a second from a first sync.
 */
export const preloadPageAssets = (): void => whenIdle(load);
