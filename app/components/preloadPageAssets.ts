import { whenIdle } from '#app/helpers/async/whenIdle.ts';
import { getLogger } from '#app/helpers/logging.ts';

/** Font weights of titles and buttons, preloaded to avoid a visible font swap. */
const titleWeights = [700, 900];

async function load(): Promise<void> {
  try {
    // One at a time, which leaves most of the bandwidth to a first sync.
    await import('virtual:icons/templateIcons.css');
    for (const weight of titleWeights) await document.fonts?.load(`${weight} 1em Lato`);
  } catch (error) {
    getLogger('UI').warn('cannot load the icons and fonts of pages', error);
  }
}

/** Preloads the template icons and title fonts when the browser is idle. */
export const preloadPageAssets = (): void => whenIdle(load);
