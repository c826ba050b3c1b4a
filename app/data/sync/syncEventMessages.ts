import { eventMessageApi } from '#app/data/endpoints/eventMessageApi.ts';
import type { EventMessage } from '#app/types/records.ts';
import { changedAfter, type EventCollectionSync, syncEntity } from './syncEngine.ts';

/**
 * Syncs the newest messages of the event's wall. Runs separately from the event sync, when the wall is shown.
 */
export const syncEventMessages: EventCollectionSync = async (
  requestManagers,
  logger,
  configuration,
  repository,
  force,
  onProgress,
) => {
  if (!configuration?.companion?.eventMessages?.enabled) return undefined;
  const fetch = (since?: Date): Promise<EventMessage[]> =>
    eventMessageApi.eventmessagesDataSource(requestManagers).query(
      {
        page: { index: 0, size: 50, returnTotalCount: false },
        order: [{ by: 'MessageDate', desc: true }],
        ...(since && { expression: { and: [changedAfter(since)] } }),
      },
      ['person'],
    );
  return syncEntity(logger, repository, force, fetch, 'eventmessage', { onProgress });
};
