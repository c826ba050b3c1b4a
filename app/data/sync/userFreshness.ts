import type { UserRepository } from '#app/types/database.ts';
import { isFullSyncDue } from './freshness.ts';

const fullMinutes = 120;

/** When a person's data is rebuilt from nothing. */
export function shouldForceSync(repository: UserRepository): boolean {
  return isFullSyncDue(repository, fullMinutes, false);
}
