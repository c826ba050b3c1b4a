import { delay } from '#app/helpers/async/delay.ts';
import { elementLoaded } from './elementLoaded.ts';

/** A script that is loaded on demand. */

export interface Asset {
  url: string;
  type?: 'js';
  /** Returns whether the script's API is available. By default the load event is enough. */
  readyCheck?(): unknown;
  /** Dependent scripts, loaded after this one. */
  childs?: Asset[];
}

const scripts = new Map<string, Promise<void>>();

/** Milliseconds between two checks of a loaded script, and the time that it has to load the rest of itself. */
const checkInterval = 20;
const readyLimit = 10_000;

async function isReady({ url, readyCheck = () => true }: Asset): Promise<void> {
  for (let waited = 0; !readyCheck(); waited += checkInterval) {
    if (waited >= readyLimit) throw new Error(`${url} is not ready`);
    await delay(checkInterval);
  }
}

async function loadScript(asset: Asset): Promise<void> {
  const { url } = asset;
  const script = document.createElement('script');
  script.src = url;
  const loaded = elementLoaded(script);
  document.head.append(script);
  try {
    await loaded;
    await isReady(asset);
  } catch (error) {
    // Drop the cached failure so that the next call retries.
    scripts.delete(url);
    script.remove();
    throw error;
  }
}

async function loadAsset(asset: Asset): Promise<void> {
  const { url, readyCheck, childs = [] } = asset;
  if (!readyCheck?.()) {
    const script = scripts.get(url) ?? loadScript(asset);
    scripts.set(url, script);
    await script;
  }
  await loadAssets(childs);
}

/** Loads each script once; resolves when all are loaded and ready. */
export async function loadAssets(assets: readonly Asset[]): Promise<void> {
  await Promise.all(assets.map(loadAsset));
}
