import { changeTime } from '#app/data/changeDates.ts';
import { appConfig } from '#app/data/requests/apiClient.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { isSameValue, mergeChanges } from '#app/helpers/records/mergeChanges.ts';
import { mergeTexts, type TextSeparators } from '#app/helpers/records/typedTexts.ts';
import { timesync } from '#app/signin/timesync.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { Overruled, readFirst, type Send, type SendContext } from './queueHandlers.ts';
import type { QueueRunFlags } from './queueMessages.ts';

/**
 * A message may arrive hours after it was made, and its user or a colleague has changed the same on another device
 * meanwhile. What was decided or written last holds, not what arrives last.
 */

/** The server tells its time in whole seconds, so a smaller difference says nothing about the device's clock. */
const clockPrecision = 2000;

const readTimes = new WeakMap<QueueRunFlags, Map<unknown, number>>();

/** When others have changed a record last. The run's own messages change it too, so its first reading counts. */
function changedByOthers(record: unknown, { flags }: SendContext): number {
  const times = readTimes.get(flags) ?? new Map<unknown, number>();
  readTimes.set(flags, times);
  const id = (record as OpenRecord | null | undefined)?.id;
  const time = times.get(id) ?? changeTime(record);
  if (id) times.set(id, time);
  return time;
}

/** Clocks differ, so both times are compared on the server's. If that cannot be read, the user's change counts as newer. */
async function isNewer(changedAt: number, { madeAt }: SendContext): Promise<boolean> {
  if (Number.isNaN(changedAt)) return false;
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
 * typed is lost: a text then has what both have written. `record` tells when the stored values were changed.
 */
export async function mergeLate<T extends object>(
  { earlier, changed, texts }: LateChange<Partial<T>>,
  stored: T | undefined,
  record: unknown,
  context: SendContext,
): Promise<T> {
  const changedAt = changedByOthers(record, context);
  if (!earlier || !stored) return changed as T;
  const own: OpenRecord = mergeChanges<object>(earlier, changed, stored) as OpenRecord;
  const others = mergeChanges<object>(earlier, stored, changed) as OpenRecord;
  if (!texts || isSameValue(own, others)) return own as T;
  const isOutdated = await isNewer(changedAt, context);
  const [newer, older] = isOutdated ? [others, own] : [own, others];
  const merged = Object.entries(newer).map(([key, value]) => {
    const separator = isSameValue(value, older[key]) ? undefined : texts[key];
    const written = separator && mergeTexts(separator, (earlier as OpenRecord)[key], value, older[key]);
    return [key, written ?? value];
  });
  return Object.fromEntries(merged) as T;
}

/** What is decided by now, and the record that tells since when. */
interface Decision {
  value: unknown;
  record: unknown;
}

const decided = (value: unknown) => (value === 'Requested' ? null : (value ?? null));

/** For decisions, such as the answer to a request: sends it unless another one was made since. */
export const unlessOverruled = <Payload extends { earlier?: unknown }>(
  read: (rm: RequestManagers, payload: NoInfer<Payload>, context: SendContext) => Promise<Decision>,
  send: Send<NoInfer<Payload>>,
): Send<Payload> =>
  readFirst(read, async (rm, payload, { value, record }, context) => {
    const { earlier } = payload;
    const changedAt = changedByOthers(record, context);
    const isOther = earlier !== undefined && decided(value) !== decided(earlier);
    if (isOther && (await isNewer(changedAt, context))) throw new Overruled(value);
    return send(rm, payload, context);
  });
