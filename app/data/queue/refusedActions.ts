import { useMemo, useSyncExternalStore } from 'react';
import { sameId } from '#app/helpers/records/ids.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { AppThunk } from '#app/types/state.ts';
import { actionQueue } from './appActionQueue.ts';
import { queueAction } from './queueAction.ts';
import {
  type AppQueueMessage,
  eventIdOf,
  type QueuedMessage,
  type QueueMessageType,
} from './queueMessages.ts';
import { getRefused } from './unsentActions.ts';

/** The actions that the platform has refused. Their screens offer again what the user has written. */

export type RefusedAction<T extends QueueMessageType = QueueMessageType> = QueuedMessage & AppQueueMessage<T>;

const watch = (onChange: () => void) => actionQueue.queueCount$.subscribe(onChange);
const refusedIds = () =>
  getRefused()
    .map(({ id }) => id)
    .join();

/** The refused actions of one type in an event, oldest first. */
export const getRefusedOf = <T extends QueueMessageType>(type: T, eventId: string | null | undefined) =>
  getRefused().filter(
    (message) => message.type === type && sameId(eventIdOf(message.payload), eventId),
  ) as RefusedAction<T>[];

/** Those of the open event. */
export function useRefused<T extends QueueMessageType>(type: T): RefusedAction<T>[] {
  const eventId = useAppSelector(({ event }) => event.eventid);
  const ids = useSyncExternalStore(watch, refusedIds);
  return useMemo(() => (ids ? getRefusedOf(type, eventId) : []), [ids, type, eventId]);
}

const queueAgain = queueAction(
  async (_dispatch, _getState, { type, payload, correlationid, after, about }: RefusedAction) =>
    ({ type, payload, correlationid, after, about }) as AppQueueMessage,
);

/** Sends it as a new action. */
export const resend =
  (message: RefusedAction): AppThunk<Promise<void>> =>
  async (dispatch) => {
    await dispatch(queueAgain(message));
    await actionQueue.discard(message);
  };

/** Puts a text that is taken back before what has been typed since. */
export const withTextBack = (text: string | null, typed: string) => [text, typed].filter(Boolean).join('\n');

/** Forgets them, once what the user has written is on its way again or taken back. */
export async function discardRefused(messages: readonly RefusedAction[]): Promise<void> {
  for (const message of messages) await actionQueue.discard(message);
}
