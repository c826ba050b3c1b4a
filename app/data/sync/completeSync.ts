import type { ContextLogger } from '#app/helpers/logging.ts';
import type { EventRepository, WebsiteRepository } from '#app/types/database.ts';
import { lastSyncDate, stampSync } from './lastSyncs.ts';

/** Records that the whole database was synced, for the freshness check at the next start. */
export function markSyncComplete(
  repository: EventRepository | WebsiteRepository,
  { force, isComplete }: { force: boolean; isComplete: boolean },
): void {
  stampSync(repository, 'coresync');
  repository.hasData = true;
  if (!isComplete) return;
  repository.hasFullData = true;
  if (force || !lastSyncDate(repository, 'fullsync')) stampSync(repository, 'fullsync');
}

/** Only logs a failed save, so that the content still opens from memory. */
export async function saveIfPossible(
  repository: EventRepository | WebsiteRepository,
  logger: ContextLogger,
): Promise<void> {
  try {
    await repository.save();
  } catch (error) {
    logger.error('the synced data is not stored on the device', error);
  }
}
