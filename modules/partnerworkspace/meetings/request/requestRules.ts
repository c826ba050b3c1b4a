/*
 * Holds the rules of the meeting request form as plain functions without state. An existing
 * meeting is read into a proposal and a list of members; the form then edits that list, `canSend`
 * decides whether it may be submitted, and `updateOf` turns the result into the change to save.
 */
import { isPerson } from '#app/helpers/records/participants.ts';
import type { Meeting } from '#app/types/records.ts';
import {
  type MeetingRequestPayload,
  type MeetingTimeslot,
  parseExtendedFields,
} from '#modules/networking/shared/extendedFields.ts';

export interface RequestMember {
  /** The id of an exhibitor account. */
  id: string;
  /**
   * One list holds mandatory and optional members alike, and this flag alone tells them apart.
   */
  isOptional: boolean;
}

export type BusinessMeetingRequest = {
  title: string;
  description?: string;
  personId: string;
  exhibitorAccounts: RequestMember[];
};

export type BusinessMeetingUpdate = {
  startDate?: string | undefined;
  endDate?: string | undefined;
  location?: string | undefined;
  exhibitorAccounts: RequestMember[];
};

/** The place and the slots that an attendee has proposed. */
export function proposalOf(meeting: Meeting | undefined): MeetingRequestPayload | undefined {
  // No meeting, or extended fields of another type, give undefined, which callers treat as
  // "nothing was proposed".
  const fields = parseExtendedFields(meeting?.request);
  return fields?.type === 'meetingrequest' ? fields.payload : undefined;
}

/** The members of an existing meeting, or else the user alone. */
export function initialMembers(
  meeting: Meeting | undefined,
  attendeeId: string,
  ownAccountId: string,
): RequestMember[] {
  if (!meeting?.meetingPersons?.length) return [{ id: ownAccountId, isOptional: false }];
  return meeting.meetingPersons.flatMap((participant) => {
    // Skips the attendee and participants without an exhibitor account. A missing `isOptional`
    // counts as mandatory.
    const { exhibitorAccountId: id, isOptional = false } = participant;
    return id && !isPerson(participant, attendeeId) ? { id, isOptional } : [];
  });
}

/**
 * For a mandatory "a1" and an optional "a2", passing true gives ["a2"] and passing false gives
 * ["a1"].
 */
export const memberIds = (members: readonly RequestMember[], isOptional: boolean): string[] =>
  members.filter((member) => member.isOptional === isOptional).map(({ id }) => id);

/** Replaces the mandatory or the optional members. */
export const withMembers = (
  members: readonly RequestMember[],
  isOptional: boolean,
  ids: readonly string[],
): RequestMember[] => [
  ...ids.map((id) => ({ id, isOptional })),
  ...members.filter((member) => member.isOptional === !isOptional),
];

export function canSend(
  { title, exhibitorAccounts }: BusinessMeetingRequest,
  meeting: Meeting | undefined,
  slot: MeetingTimeslot | undefined,
): boolean {
  // A slot is required only if the meeting proposes some. For a new request the length is
  // undefined, so nothing is lacking.
  const lacksSlot = !slot && Boolean(proposalOf(meeting)?.timeslots.length);
  // Optional members do not count: a list of only optional ones cannot be sent.
  const hasMember = memberIds(exhibitorAccounts, false).length > 0;
  return meeting?.status !== 'Canceled' && hasMember && !lacksSlot && title.trim() !== '';
}

/**
 * Without a slot both dates stay undefined. A null location becomes undefined too, to fit the
 * type.
 */
export const updateOf = (
  { exhibitorAccounts }: BusinessMeetingRequest,
  meeting: Meeting,
  slot: MeetingTimeslot | undefined,
): BusinessMeetingUpdate => ({
  startDate: slot?.startDate,
  endDate: slot?.endDate,
  location: proposalOf(meeting)?.location ?? undefined,
  exhibitorAccounts,
});
