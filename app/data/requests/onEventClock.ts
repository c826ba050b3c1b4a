import { eventClockText } from '#app/helpers/eventTime.ts';
import type { Timeslot } from '#app/types/records.ts';

type Span = Pick<Timeslot, 'startDate' | 'endDate'>;

interface Scheduled extends Span {
  id?: unknown;
  timeslots?: Span[] | null;
  meetingPersons?: unknown;
  sessions?: unknown;
}

function convert(span: Span | null | undefined, timeZone: string): void {
  for (const name of ['startDate', 'endDate'] as const) {
    const date = span?.[name];
    if (span && typeof date === 'string') span[name] = eventClockText(date, timeZone);
  }
}

function convertRecord(record: Scheduled | null | undefined, timeZone: string): void {
  // A slot that is offered for a meeting has no record around it, and is sent back as it came.
  if (!record?.id) return;
  if ('meetingPersons' in record) convert(record, timeZone);
  if (Array.isArray(record.timeslots)) for (const slot of record.timeslots) convert(slot, timeZone);
  if (Array.isArray(record.sessions)) for (const session of record.sessions) convertRecord(session, timeZone);
}

/**
 * Writes when the sessions and meetings of a response take place as the event's clocks show it, which is how everything
 * reads them. Some platforms add an offset. Changes the response in place.
 */
export function onEventClock<T>(response: T, timeZone: string): T {
  const { data, page } = Object(response) as { data?: unknown; page?: unknown };
  const records = [response, data, page].find(Array.isArray) ?? [response];
  for (const record of records) convertRecord(record, timeZone);
  return response;
}
