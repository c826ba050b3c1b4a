import { getLogger } from '#app/helpers/logging.ts';

/** The letters of titles and buttons: fetched with the first of them, they would change in front of the reader. */
const titleWeights = [700, 900];

async function load(): Promise<void> {
  try {
    await Promise.all([
      import('../../assets/templateIcons.css'),
      ...titleWeights.map((weight) => document.fonts?.load(`${weight} 1em Lato`)),
    ]);
  } catch (error) {
    getLogger('UI').warn('cannot load the icons and letters of pages', error);
  }
}

/** Fetches what pages will show and nothing has named yet, once the browser has nothing better to do. */
export function loadAhead(): void {
  // Not every phone's web view tells when it is idle.
  if (typeof requestIdleCallback === 'function') requestIdleCallback(load, { timeout: 2000 });
  else setTimeout(load, 500);
}
