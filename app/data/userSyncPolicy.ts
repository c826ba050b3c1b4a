import type { UserRepository } from '#app/types/database.ts';
import type { LogContext } from '#app/types/state.ts';
import { dataLogger, isFullSyncDue } from './freshness.ts';

const fullMinutes = 120;

/** When a person's data is rebuilt from nothing. */
export function shouldForceSync(repository: UserRepository, logContext?: LogContext): boolean {
  return isFullSyncDue(dataLogger(logContext), repository, fullMinutes, false);
}

/** The sync's code, loaded when it is first needed. */
export function syncUserModule() {
  return import('./userSync.ts');
}
