import { eventMessageApi } from '#app/data/endpoints/eventMessageApi.ts';
import type { EventMessage } from '#app/types/records.ts';
import { changedAfter, type EventCollectionSync, syncEntity } from './syncEngine.ts';

/** The newest messages of the event's wall; synced apart from the event, when the wall shows. */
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
