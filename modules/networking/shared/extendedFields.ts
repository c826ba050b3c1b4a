import dayjs from 'dayjs';
import * as shapes from '#app/data/requests/declaredShapes.ts';
import type { Meeting, OpenRecord } from '#app/types/records.ts';

/** A meeting request or invitation travels as JSON text in the `extendedFields` of a discussion message. */

export type MeetingKind = 'Free' | 'Timeslot';

export interface TimeSpan {
  startDate: string;
  endDate: string;
}

/** A proposed slot. A meeting room's slot keeps every field that the server gave it. */
export interface MeetingTimeslot extends TimeSpan, OpenRecord {
  key?: string | null;
  capacity?: number | null;
}

export interface MeetingRequestPayload {
  exhibitorAccountId?: string | null;
  meetingKind?: string | null;
  location?: string | null;
  /** The number of participants. */
  capacity?: number | null;
  timeslots: MeetingTimeslot[];
  /** The meeting that the server created for the request. */
  requestedMeetingId?: string | null;
  /** The accepted slot, set by the server. */
  selection?: TimeSpan | null;
  /** 1 once answered. */
  status?: number | null;
}

export interface MeetingInvitePayload {
  meeting: Meeting;
  /** 1 once answered. */
  status?: number | null;
}

export type MessageExtendedFields =
  | { type: 'meetingrequest'; payload: MeetingRequestPayload }
  | { type: 'meetinginvite'; payload: MeetingInvitePayload };

type Test = (value: unknown) => boolean;

const text: Test = (value) => typeof value === 'string';
const number: Test = (value) => typeof value === 'number';
/** As the app and the platform write dates. Browsers read far more as a date, such as one with a remark in brackets. */
const dateText = /^\d{4}-\d\d-\d\dT\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:\d\d)?$/;
const date: Test = (value) => typeof value === 'string' && dateText.test(value) && dayjs(value).isValid();
const optional = (test: Test) => (value: unknown) => value == null || test(value);
const listOf = (test: Test) => (value: unknown) => Array.isArray(value) && value.every(test);
const shape = (fields: Record<string, Test>) => (value: unknown) =>
  typeof value === 'object' &&
  value !== null &&
  Object.entries(fields).every(([name, test]) => test((value as OpenRecord)[name]));

const span = { startDate: date, endDate: date };

const isRequest = shape({
  type: (type) => type === 'meetingrequest',
  payload: shape({
    timeslots: listOf(shape({ ...span, key: optional(text), capacity: optional(number) })),
    capacity: optional(number),
    location: optional(text),
    meetingKind: optional(text),
    requestedMeetingId: optional(text),
    selection: optional(shape(span)),
  }),
});

const isInvitation = shape({
  type: (type) => type === 'meetinginvite',
  payload: shape({
    meeting: shape({
      id: text,
      startDate: optional(date),
      endDate: optional(date),
      location: optional(text),
      timeslots: optional(
        listOf(
          shape({
            ...span,
            endDate: optional(date),
            roomName: optional(text),
            room: optional(shape({ name: optional(text) })),
          }),
        ),
      ),
    }),
  }),
});

/** Counts may be written as text, and lists have holes. */
const capacity = [shapes.number, 'capacity'] as [shapes.Shape, string];
const tidyFields = shapes.recordOf([
  shapes.recordOf(capacity, [shapes.listOf(shapes.recordOf(capacity)), 'timeslots']),
  'payload',
]);

/**
 * Reads the JSON text, or the already parsed record. Another attendee wrote it: anything but a well-formed request
 * or invitation yields undefined.
 */
export function parseExtendedFields(json: unknown): MessageExtendedFields | undefined {
  if (!json) return undefined;
  try {
    const fields = tidyFields(typeof json === 'string' ? JSON.parse(json) : json);
    return isRequest(fields) || isInvitation(fields) ? (fields as MessageExtendedFields) : undefined;
  } catch {
    return undefined;
  }
}

export const writeExtendedFields = (fields: MessageExtendedFields): string => JSON.stringify(fields);
