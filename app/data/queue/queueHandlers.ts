import { dataPort } from '#app/data/dataPort.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import type { QueueHandler } from './actionQueue.ts';
import { eventIdOf, type QueueMessageType, type QueuePayloads, type QueueRunFlags } from './queueMessages.ts';

export interface DeliveryContext {
  /** The person's database of the event in which they acted, when it is open; else the next sync brings the rest. */
  data: UserRepository | undefined;
  flags: QueueRunFlags;
  dispatch: AppDispatch;
  getState: GetState;
}

/** How the messages of one type reach the server. */
export interface Delivery<Payload> {
  /** A function that it resolves with brings the answer into the local data. */
  send(rm: RequestManagers, payload: Payload, context: DeliveryContext): Promise<unknown>;
  /** What the run's follow-up does when the server has accepted. */
  flags?: readonly (keyof QueueRunFlags)[];
  /** The same, also when the server has not. */
  flagsAlways?: readonly (keyof QueueRunFlags)[];
}

type Deliveries = { [T in QueueMessageType]?: Delivery<NonNullable<QueuePayloads[T]>> };

function raise(flags: QueueRunFlags, names: readonly (keyof QueueRunFlags)[] = []): void {
  for (const name of names) flags[name] = true;
}

function handlerOf(type: string, { send, flags, flagsAlways }: Delivery<never>): QueueHandler {
  return async ({ payload }, runFlags, dispatch, getState) => {
    if (!payload) return undefined;
    raise(runFlags, flagsAlways);
    // Where the person acted, which may not be the event that is open now.
    const eventId = eventIdOf(payload) ?? '';
    const open = getState().user.currentUser?.data;
    const data = open?.eventId === eventId ? open : undefined;
    const rm = await dispatch(dataPort.get().getEventRequestManager(eventId));
    let answer: unknown;
    try {
      answer = await send(rm, payload as never, { data, flags: runFlags, dispatch, getState });
    } catch (error) {
      // Only a 200 is parsed: the server has accepted, though its answer can't be read.
      if (!(error instanceof SyntaxError)) throw error;
      getLogger('Actionqueue').error(`unreadable answer to ${type}`, error);
    }
    raise(runFlags, flags);
    return typeof answer === 'function' ? (answer as () => unknown) : undefined;
  };
}

export function queueHandlers(deliveries: Deliveries): Record<string, QueueHandler> {
  return Object.fromEntries(
    Object.entries(deliveries).map(([type, delivery]) => [
      type,
      handlerOf(type, delivery as Delivery<never>),
    ]),
  );
}
