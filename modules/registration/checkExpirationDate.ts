import dayjs from 'dayjs';
import { eventInstant } from '#app/helpers/eventTime.ts';
import type { EventDetail } from '#app/types/records.ts';
import type { RegistrationLimitDate } from './registrationTypes.ts';

/** Whether registrations are closed. The closing minute itself is still open. */
export function checkExpirationDate(
  event: Pick<EventDetail, 'endDate' | 'timeZone'> | null | undefined,
  limitDate: RegistrationLimitDate | undefined,
  now = Date.now(),
): boolean {
  const closing = limitDate?.date || event?.endDate;
  // Converting an invalid date to a time zone would throw.
  if (!closing || !dayjs(closing).isValid()) return false;
  return dayjs(eventInstant(closing, event?.timeZone)).endOf('minute').isBefore(now);
}
