import { dataPort } from '#app/data/dataPort.ts';
import { UnreadableResponseError } from '#app/data/requests/apiCall.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import type { QueueHandler } from './actionQueue.ts';
import { eventIdOf, type QueueMessageType, type QueuePayloads, type QueueRunFlags } from './queueMessages.ts';

export interface SendContext {
  /**
   * The user's database for the message's event. Undefined if that event is not open; its next sync catches
   * up.
   */
  data: UserRepository | undefined;
  flags: QueueRunFlags;
  dispatch: AppDispatch;
  getState: GetState;
}

/** Defines how messages of one type are sent. */
export interface HandlerDefinition<Payload> {
  /** May resolve with a function that applies the response to the local data. */
  send(rm: RequestManagers, payload: Payload, context: SendContext): Promise<unknown>;
  /** Run flags to set when the server accepts the message. */
  flags?: readonly (keyof QueueRunFlags)[];
  /** Run flags to set whether or not the server accepts it. */
  flagsAlways?: readonly (keyof QueueRunFlags)[];
}

type HandlerDefinitions = { [T in QueueMessageType]?: HandlerDefinition<NonNullable<QueuePayloads[T]>> };

function setFlags(flags: QueueRunFlags, names: readonly (keyof QueueRunFlags)[] = []): void {
  for (const name of names) flags[name] = true;
}

function handlerOf(type: string, { send, flags, flagsAlways }: HandlerDefinition<never>): QueueHandler {
  return async ({ payload }, runFlags, dispatch, getState) => {
    if (!payload) return undefined;
    setFlags(runFlags, flagsAlways);
    // The message's event may differ from the one that is open now.
    const eventId = eventIdOf(payload) ?? '';
    const currentData = getState().user.currentUser?.data;
    const data = currentData?.eventId === eventId ? currentData : undefined;
    const rm = await dispatch(dataPort.get().getEventRequestManager(eventId));
    let result: unknown;
    try {
      result = await send(rm, payload as never, { data, flags: runFlags, dispatch, getState });
    } catch (error) {
      // The server has accepted the message, so sending it again would duplicate it.
      if (!(error instanceof UnreadableResponseError)) throw error;
      getLogger('Actionqueue').error(`unreadable response to ${type}`, error);
    }
    setFlags(runFlags, flags);
    return typeof result === 'function' ? (result as () => unknown) : undefined;
  };
}

export function queueHandlers(definitions: HandlerDefinitions): Record<string, QueueHandler> {
  return Object.fromEntries(
    Object.entries(definitions).map(([type, definition]) => [
      type,
      handlerOf(type, definition as HandlerDefinition<never>),
    ]),
  );
}
