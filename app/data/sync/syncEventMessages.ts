import { eventMessageApi } from '#app/data/endpoints/eventMessageApi.ts';
import { idKey } from '#app/helpers/records/ids.ts';
import type { EventMessage } from '#app/types/records.ts';
import { syncedUntil } from './lastSyncs.ts';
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
  const unknownRemovals = (error: unknown) => {
    logger.info('the platform lists no removed messages', error);
    return [];
  };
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
      since ? source.removed(withoutTimezone(since)).catch(unknownRemovals) : [],
    ]);
    // Messages that an organiser has deleted. Not every platform lists them.
    const countBefore = eventmessage.count();
    const ids = new Set(removed?.map(({ id }) => idKey(id)));
    eventmessage.removeWhere(({ id }) => ids.has(idKey(id)));
    hasRemoved = eventmessage.count() < countBefore;
    return messages;
  };
  // Only replacing all messages removes the deleted ones on every platform.
  const isReplaced = force || !syncedUntil(repository, 'eventmessage');
  const hasChanged = await syncEntity(logger, repository, isReplaced, fetch, 'eventmessage', { onProgress });
  return hasChanged || hasRemoved;
};
