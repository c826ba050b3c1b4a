import type { UserRepository } from '#app/types/database.ts';
import { isFullSyncDue } from './freshness.ts';

/** What was deleted on the server leaves the device only with a rebuild, which is small for one user. */
const maxAgeMinutes = 120;

/** Whether the user's data is due to be rebuilt from scratch. */
export function shouldForceSync(repository: UserRepository): boolean {
  return isFullSyncDue(repository, maxAgeMinutes, false);
}
