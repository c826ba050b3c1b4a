/** @public Other builds import it from here. */
export { isUserRebuildDue as shouldForceSync } from './freshness.ts';

/** Loads the sync module on demand. */
export function syncUserModule() {
  return import('./userSync.ts');
}
