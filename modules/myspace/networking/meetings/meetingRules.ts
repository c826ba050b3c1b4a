/*
 * Decides, from a stored meeting and a user's id, which list shows it and what the user may do
 * with it. A meeting carries a status of its own and one for each person in it, and the two can
 * differ, so the listing weighs both. Grouping first selects by status and then splits by owner.
 * The times to choose from are taken from the parsed request when it has them.
 */
import { isPerson } from '#app/helpers/records/participants.ts';
import type { Meeting, MeetingStatus } from '#app/types/records.ts';
import {
  type MeetingRequestPayload,
  type MeetingTimeslot,
  parseExtendedFields,
} from '#modules/networking/shared/extendedFields.ts';

/** The statuses of meetings that a user can list. */
export const meetingStatuses = [
  { status: 'Requested', textKey: 'networking.meetings.requested' },
  { status: 'Accepted', textKey: 'networking.meetings.accepted' },
  { status: 'Declined', textKey: 'networking.meetings.declined' },
  { status: 'Canceled', textKey: 'networking.meetings.canceled' },
] as const;

export const ownerOf = ({ meetingPersons }: Meeting) => meetingPersons?.find(({ isOwner }) => isOwner);

const ownStatus = ({ meetingPersons }: Meeting, userId: string | undefined) =>
  meetingPersons?.find((entry) => isPerson(entry, userId))?.status;

export const isBusinessMeeting = ({ meetingKind }: Meeting): boolean =>
  meetingKind?.toLowerCase() === 'businessmeeting';

/** Neither the meeting nor the user's part in it has been decided. */
export const isPending = (meeting: Meeting, userId: string | undefined): boolean =>
  meeting.status === 'Requested' && ownStatus(meeting, userId)?.toLowerCase() === 'requested';

/**
 * An accepted meeting can be updated whatever the user's own status is. Short of that, their own
 * acceptance is enough, except for a business meeting.
 */
export const canUpdate = (meeting: Meeting, userId: string | undefined): boolean =>
  meeting.status === 'Accepted' || (ownStatus(meeting, userId) === 'Accepted' && !isBusinessMeeting(meeting));

/** A meeting without an owner counts as sent. */
export function isReceived(meeting: Meeting, userId: string): boolean {
  const owner = ownerOf(meeting);
  return owner !== undefined && !isPerson(owner, userId);
}

/** The meetings of a status, in stored order. */
export function groupMeetings(meetings: readonly Meeting[], status: MeetingStatus, userId: string) {
  // Requested needs both statuses undecided, while the other lists need only one to match. A
  // meeting Accepted with an own status of Canceled is therefore found under both.
  const listed = meetings.filter((meeting) =>
    status === 'Requested'
      ? isPending(meeting, userId)
      : meeting.status === status || ownStatus(meeting, userId) === status,
  );
  return {
    received: listed.filter((meeting) => isReceived(meeting, userId)),
    sent: listed.filter((meeting) => !isReceived(meeting, userId)),
  };
}

export function requestOf({ request }: Meeting): MeetingRequestPayload | undefined {
  const fields = parseExtendedFields(request);
  return fields?.type === 'meetingrequest' ? fields.payload : undefined;
}

/**
 * An empty list in the request still wins, since only a missing one falls back to the meeting's
 * own slots. Of those, a slot lacking either date is dropped.
 */
export const proposedSlots = (meeting: Meeting): MeetingTimeslot[] =>
  requestOf(meeting)?.timeslots ??
  (meeting.timeslots ?? []).flatMap(({ startDate, endDate, ...slot }) =>
    startDate && endDate ? { ...slot, startDate, endDate } : [],
  );
