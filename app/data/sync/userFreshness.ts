import type { UserRepository } from '#app/types/database.ts';
import type { LogContext } from '#app/types/state.ts';
import { dataLogger, isFullSyncDue } from './freshness.ts';

const fullMinutes = 120;

/** When a person's data is rebuilt from nothing. */
export function shouldForceSync(repository: UserRepository, logContext?: LogContext): boolean {
  return isFullSyncDue(dataLogger(logContext), repository, fullMinutes, false);
}
