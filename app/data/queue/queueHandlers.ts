import { dataPort } from '#app/data/dataPort.ts';
import { UnreadableResponseError } from '#app/data/requests/apiCall.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import type { QueueHandler } from './actionQueue.ts';
import { actionQueue } from './appActionQueue.ts';
import {
  eventIdOf,
  type QueuedMessage,
  type QueueMessageType,
  type QueuePayloads,
  type QueueRunFlags,
  type Verdict,
} from './queueMessages.ts';
import { areUnrelated } from './settingsChange.ts';

export interface SendContext {
  /** The time of the action in milliseconds, by the device's clock. */
  madeAt: number;
  /**
   * The user's database for the message's event. Undefined if that event is not open; its next sync catches
   * up.
   */
  data: UserRepository | undefined;
  flags: QueueRunFlags;
  dispatch: AppDispatch;
  getState: GetState;
}

type SyncFlag = Exclude<keyof QueueRunFlags, 'verdicts'>;

/** To be thrown for a successful response that says no. It says why in the user's words. */
export class Refusal extends Error {
  readonly status = 400;
  readonly textKey: string;

  constructor(textKey: string) {
    super(`refused: ${textKey}`);
    this.textKey = textKey;
  }
}

/** To be thrown if a later decision holds. The message is not sent, and the device shows again what holds. */
export class Overruled extends Error {
  /** It is not tried again. */
  readonly status = 400;
  readonly decision: unknown;

  constructor(decision: unknown) {
    super(`overruled: ${decision}`);
    this.decision = decision;
  }
}

export type Send<Payload> = (rm: RequestManagers, payload: Payload, context: SendContext) => Promise<unknown>;

/** Defines how messages of one type are sent. `refusals.ts` says what follows when the platform refuses them. */
export interface HandlerDefinition<Payload> {
  /**
   * Makes one request, whose response says whether the platform has accepted the message: see `readFirst`. May resolve
   * with a function that applies the response to the local data.
   */
  send: Send<Payload>;
  /** Run flags to set when the server accepts the message. */
  flags?: readonly SyncFlag[];
  /** Run flags to set whether or not the server accepts it. */
  flagsAlways?: readonly SyncFlag[];
}

type HandlerDefinitions = { [T in QueueMessageType]?: HandlerDefinition<NonNullable<QueuePayloads[T]>> };

function setFlags(flags: QueueRunFlags, names: readonly SyncFlag[] = []): void {
  for (const name of names) flags[name] = true;
}

/** Once the platform has accepted a newer choice, an earlier one that it has refused must not replace it. */
async function dismissReplaced({ correlationid, queuedAt, payload }: QueuedMessage): Promise<void> {
  const replaced = actionQueue.queue.filter(
    (earlier) =>
      earlier.isRefused &&
      earlier.correlationid === correlationid &&
      earlier.queuedAt < queuedAt &&
      !areUnrelated(earlier.payload, payload),
  );
  if (correlationid) for (const earlier of replaced) await actionQueue.dismiss(earlier);
}

function handlerOf(type: string, { send, flags, flagsAlways }: HandlerDefinition<never>): QueueHandler {
  return async (message, runFlags, dispatch, getState) => {
    const { payload } = message;
    if (!payload) return undefined;
    const report = (verdict: Verdict) => {
      runFlags.verdicts = [...(runFlags.verdicts ?? []), verdict];
    };
    setFlags(runFlags, flagsAlways);
    // The message's event may differ from the one that is open now.
    const eventId = eventIdOf(payload) ?? '';
    const currentData = getState().user.currentUser?.data;
    const data = sameId(currentData?.eventId, eventId) ? currentData : undefined;
    let result: unknown;
    try {
      const rm = await dispatch(dataPort.get().getEventRequestManager(eventId));
      const madeAt = message.queuedAt;
      result = await send(rm, payload as never, { madeAt, data, flags: runFlags, dispatch, getState });
    } catch (error) {
      if (error instanceof Overruled) {
        report({ message, error });
        return undefined;
      }
      if (isRefusal(error) && !message.isRefused) {
        message.isRefused = true;
        report({ message, error });
      }
      // The server has accepted the message, so sending it again would duplicate it.
      if (!(error instanceof UnreadableResponseError)) throw error;
      getLogger('Actionqueue').error(`unreadable response to ${type}`, error);
    }
    setFlags(runFlags, flags);
    return async () => {
      if (message.isRefused) report({ message });
      await dismissReplaced(message);
      if (typeof result === 'function') await result();
    };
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
