/** @public Other builds import it from here. */
export { shouldForceSync } from './userFreshness.ts';

/** Loads the sync module on demand. */
export function syncUserModule() {
  return import('./userSync.ts');
}
