import { eventMessageApi } from '#app/data/endpoints/eventMessageApi.ts';
import type { EventMessage } from '#app/types/records.ts';
import { changedAfter, type EventCollectionSync, syncEntity, withoutTimezone } from './syncEngine.ts';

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
  const source = eventMessageApi.eventmessagesDataSource(requestManagers);
  const { eventmessage } = repository;
  let hasRemoved = false;
  const fetch = async (since?: Date): Promise<EventMessage[]> => {
    const [messages, removed] = await Promise.all([
      source.query(
        {
          page: { index: 0, size: 50, returnTotalCount: false },
          order: [{ by: 'MessageDate', desc: true }],
          ...(since && { expression: { and: [changedAfter(since)] } }),
        },
        ['person'],
      ),
      since ? source.removed(withoutTimezone(since)) : [],
    ]);
    // Messages that an organiser has deleted.
    const countBefore = eventmessage.count();
    const ids = new Set(removed?.map(({ id }) => id));
    eventmessage.removeWhere(({ id }) => ids.has(id));
    hasRemoved = eventmessage.count() < countBefore;
    return messages;
  };
  const hasChanged = await syncEntity(logger, repository, force, fetch, 'eventmessage', { onProgress });
  return hasChanged || hasRemoved;
};
