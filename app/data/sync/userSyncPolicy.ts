import { runExclusive } from '#app/helpers/async/runExclusive.ts';

/** @public Other builds import it from here. */
export { isUserRebuildDue as shouldForceSync } from './freshness.ts';

/** Loads the sync module on demand. The syncs start in the order in which they were asked for. */
export function syncUserModule() {
  return runExclusive('loading the user sync', () => import('./userSync.ts'));
}
