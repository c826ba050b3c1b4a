/** @public Other builds import it from here. */
export { isUserRebuildDue as shouldForceSync } from './freshness.ts';

let loading: Promise<typeof import('./userSync.ts')> | undefined;

/** Loads the sync module on demand: once, so that the syncs start in the order in which they were asked for. */
export function syncUserModule() {
  loading ??= import('./userSync.ts').catch((error) => {
    loading = undefined;
    throw error;
  });
  return loading;
}
