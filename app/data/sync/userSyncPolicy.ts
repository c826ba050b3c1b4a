export { shouldForceSync } from './userFreshness.ts';

/** The sync's code, loaded when it is first needed. */
export function syncUserModule() {
  return import('./userSync.ts');
}
