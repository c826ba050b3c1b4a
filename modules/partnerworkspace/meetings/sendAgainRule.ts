import dayjs, { type Dayjs } from 'dayjs';
import type { Meeting } from '#app/types/records.ts';

/** Three days. */
const defaultDelayMinutes = 4320;

/** Whether a request may be sent again at `now`, and if not, from when. */
export function sendAgainRule(
  { meetingCreationDate, lastContactDate }: Pick<Meeting, 'meetingCreationDate' | 'lastContactDate'>,
  delayMinutes: number | null | undefined,
  now = dayjs(),
): { isAllowed: boolean; allowedFrom?: Dayjs } {
  if (!meetingCreationDate) return { isAllowed: false };
  const latest = dayjs(lastContactDate ?? null).isAfter(meetingCreationDate)
    ? lastContactDate
    : meetingCreationDate;
  const allowedFrom = dayjs(latest).add(delayMinutes || defaultDelayMinutes, 'minute');
  return now.isBefore(allowedFrom) ? { isAllowed: false, allowedFrom } : { isAllowed: true };
}
