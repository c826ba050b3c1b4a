import type { ContextLogger } from '#app/helpers/logging.ts';
import type { EventRepository, WebsiteRepository } from '#app/types/database.ts';
import { lastSyncDate, stampSync } from './lastSyncs.ts';

/** What tells the next start that the whole database was brought up to date. */
export function stampWhole(
  repository: EventRepository | WebsiteRepository,
  { force, isComplete }: { force: boolean; isComplete: boolean },
): void {
  stampSync(repository, 'coresync');
  repository.hasData = true;
  if (!isComplete) return;
  repository.hasFullData = true;
  if (force || !lastSyncDate(repository, 'fullsync')) stampSync(repository, 'fullsync');
}

/** A device that refuses the save must not keep the content from opening: the app goes on from memory. */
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
