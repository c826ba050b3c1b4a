/** Meetings of the exhibitor "x1", for tests. */
import type { Meeting, MeetingPerson, Person } from '#app/types/records.ts';

export const zoe: Person = { id: 'p9', firstname: 'Zoé', lastname: 'Lefèvre', company: 'R&D <b>Lab</b>' };

export const attendee = (more: Partial<MeetingPerson> = {}): MeetingPerson => ({
  id: 'mp9',
  personId: zoe.id,
  person: zoe,
  status: 'Requested',
  isOptional: false,
  ...more,
});

export const member = (accountId: string, more: Partial<MeetingPerson> = {}): MeetingPerson => ({
  id: `mp-${accountId}`,
  personId: `p-${accountId}`,
  person: { id: `p-${accountId}`, firstname: 'Member', lastname: accountId },
  status: 'Accepted',
  isOptional: false,
  exhibitorAccountId: accountId,
  exhibitorAccount: { exhibitorId: 'x1' },
  ...more,
});

/** A meeting that the exhibitor has asked for. Its id is also its title. */
export const ownRequest = (id: string, more: Partial<Meeting> = {}): Meeting => ({
  id,
  title: id,
  status: 'Requested',
  meetingKind: 'BusinessMeeting',
  meetingPersons: [member('a1', { isOwner: true }), attendee()],
  ...more,
});

export const slotAt = (hour: string, day = '01') => ({
  startDate: `2030-05-${day}T${hour}:00:00`,
  endDate: `2030-05-${day}T${hour}:30:00`,
});

/** A meeting that an attendee has asked for, with two proposed slots. */
export const attendeeRequest = (id: string): Meeting =>
  ownRequest(id, {
    meetingKind: 'Free',
    meetingPersons: [attendee({ isOwner: true }), member('a1', { status: 'Requested' })],
    request: JSON.stringify({
      type: 'meetingrequest',
      payload: { location: 'Café', timeslots: [slotAt('09'), slotAt('14')] },
    }),
  });
