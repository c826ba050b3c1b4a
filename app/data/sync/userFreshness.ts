import type { UserRepository } from '#app/types/database.ts';
import { isFullSyncDue } from './freshness.ts';

const maxAgeMinutes = 120;

/** Whether the user's data is due to be rebuilt from scratch. */
export function shouldForceSync(repository: UserRepository): boolean {
  return isFullSyncDue(repository, maxAgeMinutes, false);
}
