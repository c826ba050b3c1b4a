import { until } from '#app/helpers/utils.ts';

/** Scripts that are fetched when something first needs them. */

export interface Asset {
  url: string;
  type?: 'js';
  /** Whether what the script brings is there; its load alone counts when not given. */
  readyCheck?(): unknown;
  /** Loaded after it. */
  childs?: Asset[];
}

/** Settles when the element has loaded; rejects when it can't. */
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
    // The next one who needs it tries again.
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

/** Loads each script once; done when all are in and ready. */
export async function loadAssets(assets: readonly Asset[]): Promise<void> {
  await Promise.all(assets.map(loadAsset));
}
