import { changeTime } from '#app/data/changeDates.ts';
import { UnreadableResponseError } from '#app/data/requests/apiCall.ts';
import { appConfig } from '#app/data/requests/apiClient.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { isSameValue, mergeChanges } from '#app/helpers/records/mergeChanges.ts';
import { mergeTexts, type TextSeparators } from '#app/helpers/records/mergeTexts.ts';
import { isRefusedReading } from '#app/helpers/refusal.ts';
import { timesync } from '#app/signin/timesync.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { statusOf } from './actionQueue.ts';
import { actionQueue } from './appActionQueue.ts';
import { Overruled, type Send, type SendContext } from './queueHandlers.ts';

/**
 * A message may arrive hours after it was made, and its user or a colleague has changed the same on another device
 * meanwhile. What was decided or written last holds, not what arrives last. In doubt, the user's own action does.
 */

/** What is sent at once, or again after a single failure, is the user's last word. */
const hasWaited = ({ madeAt }: SendContext) => Date.now() - madeAt > 2 * actionQueue.messageRetryDelay;

/** The server tells its time in whole seconds, so a smaller difference says nothing about the device's clock. */
const clockPrecision = 2000;

/**
 * When others had changed the records that this device has changed itself since, by their ids: a record's own date tells
 * only the last change.
 */
const ownChanges = new Map<unknown, { changedAt: number; sentAt: number }>();
/** Longer than it takes to send a full queue, also if the network is lost in between. */
const ownChangeLifetime = 600_000;

const idOf = (record: unknown) => (record as OpenRecord | null | undefined)?.id;

function changedByOthers(record: unknown, { madeAt }: SendContext): number {
  const own = ownChanges.get(idOf(record));
  const isOwnChange = own && own.sentAt > madeAt && Date.now() - own.sentAt < ownChangeLifetime;
  return isOwnChange ? own.changedAt : changeTime(record);
}

interface ReadContext extends SendContext {
  /** When others have changed the stored record last, NaN if that is not known. */
  changedAt: number;
}

/** The messages whose reading has failed on the server. */
const unread = new WeakSet<object>();

/**
 * Sends a message that changes a part of what the platform holds, which it reads first. Only the response to `write`
 * counts: a reading whose response breaks off has saved nothing, and one that is refused, or fails on the server again,
 * tells nothing.
 */
export const readFirst =
  <Payload extends object, Latest>(
    read: (rm: RequestManagers, payload: NoInfer<Payload>, context: SendContext) => Promise<Latest>,
    write: (
      rm: RequestManagers,
      payload: NoInfer<Payload>,
      latest: Latest | undefined,
      context: ReadContext,
    ) => Promise<unknown>,
  ): Send<Payload> =>
  async (rm, payload, context) => {
    const latest = await read(rm, payload, context).catch((error) => {
      // A web page has no status of its own.
      const isFailure = (statusOf(error) ?? statusOf(error.cause) ?? 0) >= 500;
      if (isRefusedReading(error) || (isFailure && unread.has(payload))) return undefined;
      if (isFailure) unread.add(payload);
      throw error instanceof UnreadableResponseError
        ? new Error('nothing was sent', { cause: error })
        : error;
    });
    const changedAt = changedByOthers(latest, context);
    const result = await write(rm, payload, latest, { ...context, changedAt });
    if (idOf(latest)) ownChanges.set(idOf(latest), { changedAt, sentAt: Date.now() });
    return result;
  };

/** Clocks differ, so both times are compared on the server's. If that cannot be read, the user's change counts as newer. */
async function isOutdated(context: ReadContext): Promise<boolean> {
  const { changedAt, madeAt } = context;
  if (Number.isNaN(changedAt) || !hasWaited(context)) return false;
  try {
    const { value: offset } = await timesync(new URL(appConfig().authority).origin, 5000);
    return changedAt > madeAt + (Math.abs(offset) > clockPrecision ? offset : 0);
  } catch (error) {
    getLogger('Actionqueue').warn('a change is sent without knowing whether it is the last one', error);
    return false;
  }
}

export interface LateChange<T> {
  earlier: T | undefined;
  changed: T;
  /** Absent in the messages of earlier versions. They hold, since their texts could get lost. */
  texts: TextSeparators | undefined;
}

/**
 * Lays a change over what is stored by now. Of two changes to the same value the newer one holds, except that nothing
 * typed is lost: a text then has what both have written.
 */
export async function mergeLate<T extends object>(
  { earlier, changed, texts }: LateChange<Partial<T>>,
  stored: T | undefined,
  context: ReadContext,
): Promise<T> {
  if (!earlier || !stored) return changed as T;
  const own: OpenRecord = mergeChanges<object>(earlier, changed, stored) as OpenRecord;
  const others = mergeChanges<object>(earlier, stored, changed) as OpenRecord;
  if (!texts || isSameValue(own, others)) return own as T;
  const [newer, older] = (await isOutdated(context)) ? [others, own] : [own, others];
  const merged = Object.entries(newer).map(([key, value]) => {
    const separator = isSameValue(value, older[key]) ? undefined : texts[key];
    const written = separator && mergeTexts(separator, (earlier as OpenRecord)[key], value, older[key]);
    return [key, written ?? value];
  });
  return Object.fromEntries(merged) as T;
}

/**
 * What held before a decision. It is not known if the same is decided again, since the first time may have been in vain:
 * the message is then sent whatever holds by now.
 */
export const heldBefore = <Value>(earlier: Value, decision: Value): Value | undefined =>
  earlier === decision ? undefined : earlier;

const decided = (value: unknown) => (value === 'Requested' ? null : (value ?? null));

/**
 * For decisions, such as the answer to a request. One that has waited is sent unless another one was made since, which
 * `decisionIn` finds in the stored record.
 */
export const unlessOverruled = <Payload extends { earlier?: unknown }, Latest>(
  read: (rm: RequestManagers, payload: NoInfer<Payload>, context: SendContext) => Promise<Latest>,
  decisionIn: (latest: NonNullable<NoInfer<Latest>>, payload: NoInfer<Payload>) => unknown,
  send: Send<NoInfer<Payload>>,
): Send<Payload> => {
  const sendLate = readFirst<Payload, Latest>(read, async (rm, payload, latest, context) => {
    const decision = latest && decided(decisionIn(latest, payload));
    const isOther = latest && decision !== null && decision !== decided(payload.earlier);
    if (isOther && (await isOutdated(context))) throw new Overruled(decision);
    return send(rm, payload, context);
  });
  return (rm, payload, context) =>
    (payload.earlier !== undefined && hasWaited(context) ? sendLate : send)(rm, payload, context);
};
