/*
 * Computes the moment from which a reminder is allowed, counted from the creation or the last
 * contact, whichever is later.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { eventInstant } from '#app/helpers/eventTime.ts';
import type { Meeting } from '#app/types/records.ts';

/** Three days. */
const defaultDelayMinutes = 4320;

/** Whether a request may be sent again at `now`, and if not, from when. */
export function sendAgainRule(
  { meetingCreationDate, lastContactDate }: Pick<Meeting, 'meetingCreationDate' | 'lastContactDate'>,
  delayMinutes: number | null | undefined,
  timeZone: string | null | undefined,
  now = Date.now(),
): { isAllowed: boolean; allowedFrom?: Dayjs } {
  // Without a creation date there is nothing to count from, so no `allowedFrom` is given either.
  if (!meetingCreationDate) return { isAllowed: false };
  const created = eventInstant(meetingCreationDate, timeZone);
  const contacted = lastContactDate ? eventInstant(lastContactDate, timeZone) : created;
  // A delay of 0 also falls back to the default. With 60 minutes, creation at 10:00 and contact at
  // 12:00, sending is allowed from 13:00 on, that minute included.
  const allowedFrom = dayjs(Math.max(created, contacted)).add(delayMinutes || defaultDelayMinutes, 'minute');
  return allowedFrom.isAfter(now) ? { isAllowed: false, allowedFrom } : { isAllowed: true };
}
