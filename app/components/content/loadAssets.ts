import { until } from '#app/helpers/utils.ts';

/** A script that is loaded on demand. */

export interface Asset {
  url: string;
  type?: 'js';
  /** Returns whether the script's API is available. By default the load event is enough. */
  readyCheck?(): unknown;
  /** Dependent scripts, loaded after this one. */
  childs?: Asset[];
}

/** Resolves on the element's load event and rejects on its error event. */
export function elementLoaded(element: HTMLScriptElement | HTMLLinkElement): Promise<void> {
  return new Promise((resolve, reject) => {
    element.addEventListener('load', () => resolve(), { once: true });
    element.addEventListener('error', () => reject(new Error(`cannot load ${element.getAttribute('src')}`)), {
      once: true,
    });
  });
}

const scripts = new Map<string, Promise<void>>();

async function loadScript(url: string): Promise<void> {
  const script = document.createElement('script');
  script.src = url;
  const loaded = elementLoaded(script);
  document.head.append(script);
  try {
    await loaded;
  } catch (error) {
    // Drop the cached failure so that the next call retries.
    scripts.delete(url);
    script.remove();
    throw error;
  }
}

async function loadAsset({ url, readyCheck, childs = [] }: Asset): Promise<void> {
  if (!readyCheck?.()) {
    const script = scripts.get(url) ?? loadScript(url);
    scripts.set(url, script);
    await script;
    if (readyCheck) await new Promise<void>((resolve) => until(readyCheck, resolve, 20));
  }
  await loadAssets(childs);
}

/** Loads each script once; resolves when all are loaded and ready. */
export async function loadAssets(assets: readonly Asset[]): Promise<void> {
  await Promise.all(assets.map(loadAsset));
}
