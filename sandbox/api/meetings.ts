/*
 * Serves the meeting routes: listing, answering, cancelling, finding free slots and storing
 * feedback. Replies look up the meeting and the discussion and work out dates and room before they
 * store anything, so the 400 and 404 errors thrown here leave the records as they were. Changes to
 * participants go through updateParticipation, which stores the meeting and notifies the others;
 * the reply functions then post the answer in the discussion. Accepted meetings are the shared
 * state: freeRoom and freeSlots read them to tell which rooms and people are taken.
 */
import { type Bag, bag } from '../demo/text.ts';
import type { Entity } from '../model.ts';
import { changedSince } from '../query.ts';
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../routes.ts';
import { localDateText } from '../store.ts';
import { changePayload } from './meetingMessages.ts';
import { freeRoom } from './meetingRooms.ts';
import { participantIds, sendMessage, threadOf } from './networking/discussions.ts';
import { notification } from './notifications.ts';
import { staffAccount } from './partner/access.ts';
import { overlap, type Span, spansOf } from './timeSpans.ts';
import { publicPerson } from './views.ts';

/** Meetings and the free time slots for them. */

export interface MeetingPerson {
  /**
   * Identifies the participation, not the person. The feedback and updatemeetingperson routes find
   * a meeting by it.
   */
  id: string;
  personId: string;
  status: string;
  isOwner: boolean;
  /**
   * availableTimeslots does not wait for these people to be free.
   */
  isOptional?: boolean;
  notes?: unknown;
  /**
   * When the caller's entry has one, declining an exhibitor's meeting does not end it on that
   * ground alone, so a larger meeting goes on.
   */
  exhibitorAccountId?: unknown;
}

/**
 * Gives an empty list when the field is missing, so callers can search, count and loop without a
 * check.
 */
export const personsOf = (meeting: Entity): MeetingPerson[] =>
  Array.isArray(meeting.meetingPersons) ? (meeting.meetingPersons as MeetingPerson[]) : [];

/**
 * Adds each person's details through the view when the response is built. An object in the request
 * field goes out as JSON text, while a string stays as it is.
 */
export function meetingResponse({ event }: ApiCall, meeting: Entity, view = publicPerson): Entity {
  return {
    ...meeting,
    ...(typeof meeting.request === 'object' && { request: JSON.stringify(meeting.request) }),
    meetingPersons: personsOf(meeting).map((entry) => ({
      ...entry,
      person: view(event.get('person', entry.personId)),
    })),
  };
}

const hasPerson = (meeting: Entity, personId: string) =>
  personsOf(meeting).some((entry) => entry.personId === personId);

function myMeeting({ event, me }: ApiCall, id: unknown): Entity {
  const meeting = event.get('meeting', String(id));
  // An unknown meeting and one without the caller give the same 404, so the answer does not tell
  // which it was.
  if (!meeting || !hasPerson(meeting, me.id))
    throw new ApiError(404, `There is no meeting "${id}" with you in it.`);
  return meeting;
}

/** Updates the caller's participation in a meeting and notifies the other participants. */
function updateParticipation(
  call: ApiCall,
  meeting: Entity,
  part: Partial<MeetingPerson>,
  changes: Partial<Entity> = {},
): Entity {
  const { event, me } = call;
  // The id comes after the changes, so they cannot point the write at another meeting.
  // Participants come from the meeting argument, not from the store, so a caller can pass a list
  // it has already altered, as both reply functions do.
  const changed = event.put('meeting', {
    ...changes,
    id: meeting.id,
    meetingPersons: personsOf(meeting).map((entry) =>
      entry.personId === me.id ? { ...entry, ...part } : entry,
    ),
  });
  for (const { personId } of personsOf(meeting)) if (personId !== me.id) call.notify(personId);
  return meetingResponse(call, changed);
}

/** Posts the caller's answer in the discussion, and marks the message that it answers. */
function postAnswer(call: ApiCall, thread: Entity, text: unknown, payloadChanges: object): void {
  const message = call.event.get(
    'discussionmessage',
    String(call.fields.threadMessageId ?? call.fields.messageId),
  );
  // The id comes from the request body, so a message of another discussion is left unmarked.
  if (message?.discussionThreadId === thread.id) changePayload(call.event, message, payloadChanges);
  if (text) sendMessage(call, thread, { text });
}

/** The dates, place and room that an acceptance gives a meeting; undefined if it needs a room and none is free. */
function booking({ event, fields }: ApiCall, meeting: Entity): Partial<Entity> | undefined {
  const { startDate, endDate, location } = fields;
  const place = location ? { location } : {};
  // Without both dates, an acceptance leaves the meeting's times alone and at most sets the
  // location.
  if (typeof startDate !== 'string' || typeof endDate !== 'string') return place;
  // Compared as text, which follows time order as long as both dates are written in the same ISO
  // form.
  if (startDate >= endDate) throw new ApiError(400, 'A meeting must end after it starts.');
  const span = { startDate, endDate };
  if (meeting.meetingKind !== 'Timeslot') return { ...place, ...span };
  // The meeting's own id is passed so that its present booking does not block it when it moves to
  // an overlapping time.
  const room = freeRoom(event, span, Number(meeting.capacity), meeting.id);
  // With no free room this gives undefined, which replyToMeeting tests for. The other branches
  // return an object, even if it is empty.
  return room && { ...span, timeslots: [{ ...span, roomName: room.name }] };
}

/** Accepts or declines a meeting request, and posts the reply in its discussion. */
function replyToMeeting(status: 'Accepted' | 'Declined') {
  return (call: ApiCall): Entity => {
    const { event, me, fields, params } = call;
    // The meeting routes carry the id in the path, the timeslot routes in the body.
    const meeting = myMeeting(call, params.id ?? fields.requestedMeetingId);
    const thread = fields.threadId ? threadOf(call, fields.threadId) : undefined;
    const changes = status === 'Accepted' ? booking(call, meeting) : {};
    if (!changes) {
      // Storing the records again makes the next sync undo the acceptance that the app has assumed.
      if (thread) postAnswer(call, thread, fields.timeSlotNotAvailableText, {});
      return meetingResponse(call, event.put('meeting', { id: meeting.id }));
    }

    // Declining ends a meeting of two, or an exhibitor's meeting with this attendee. Others go on without them.
    const isTarget =
      meeting.exhibitorId &&
      personsOf(meeting).some((entry) => entry.personId === me.id && !entry.exhibitorAccountId);
    // With three people and no exhibitor, one refusal changes just that person's entry. With two,
    // the meeting itself becomes Declined.
    if (status === 'Accepted' || isTarget || personsOf(meeting).length <= 2) changes.status = status;
    // Accepting also marks the owner as Accepted, so that the DELETE route counts the owner among
    // those left.
    const meetingPersons = personsOf(meeting).map((entry) =>
      status === 'Accepted' && entry.isOwner ? { ...entry, status } : entry,
    );
    const { startDate, endDate, exhibitorAccountId } = fields;
    // exhibitorAccountId is left out when empty, since spreading an undefined value would wipe the
    // one already in the entry.
    const part = { status, notes: fields.reason, ...(Boolean(exhibitorAccountId) && { exhibitorAccountId }) };
    const updated = updateParticipation(call, { ...meeting, meetingPersons }, part, changes);

    const owner = meetingPersons.find((entry) => entry.isOwner);
    const selection = status === 'Accepted' ? { startDate, endDate } : undefined;
    // Without a discussion there is no message to carry the answer, so the owner gets a
    // notification instead, unless the owner is the one replying.
    if (thread) postAnswer(call, thread, fields.text ?? fields.reason, { status: 1, selection });
    else if (owner && owner.personId !== me.id) {
      notification(call, owner.personId, { message: answerTo(me, status) });
    }
    return updated;
  };
}

function answerTo({ firstname }: Entity, status: string): Bag {
  return status === 'Accepted'
    ? bag(`${firstname} accepted your meeting`, `${firstname} a accepté votre rendez-vous`)
    : bag(`${firstname} declined your meeting`, `${firstname} a refusé votre rendez-vous`);
}

/** Answers an invitation from someone who takes part in the meeting. Accepting joins the meeting. */
function replyToInvitation(joins: boolean) {
  return (call: ApiCall): Entity => {
    const { event, me, fields } = call;
    const thread = threadOf(call, fields.threadId);
    const meeting = event.get('meeting', String(fields.meetingId));
    // The caller may not be in the meeting yet. Sharing the discussion with someone who is gives
    // access to it.
    if (!meeting || !participantIds(thread).some((personId) => hasPerson(meeting, personId)))
      throw new ApiError(404, `Nobody in this discussion takes part in a meeting "${fields.meetingId}".`);
    if (joins) {
      // Accepting twice must not add a second entry. A new entry has no status here:
      // updateParticipation finds it by personId and fills it in.
      const newcomer = hasPerson(meeting, me.id)
        ? []
        : [{ id: crypto.randomUUID(), personId: me.id, isOwner: false }];
      const part = { status: 'Accepted', exhibitorAccountId: fields.exhibitorAccountId ?? null };
      updateParticipation(call, { ...meeting, meetingPersons: [...personsOf(meeting), ...newcomer] }, part);
    }
    postAnswer(call, thread, fields.text, { status: 1 });
    return { id: meeting.id };
  };
}

/** Half-hour slots from 9:00 to 18:00 on each of the event's days. */
export function eventSlots({ event }: ApiCall): Span[] {
  const { startDate, endDate } = event.detail as { startDate?: string; endDate?: string };
  if (!startDate || !endDate) return [];
  const slots: Span[] = [];
  const last = new Date(endDate);
  // setDate moves the same Date object on by one day and carries over month ends.
  for (const date = new Date(startDate); date <= last; date.setDate(date.getDate() + 1)) {
    const day = localDateText(date).slice(0, 10);
    const time = (halves: number) =>
      `${day}T${String(Math.floor(halves / 2)).padStart(2, '0')}:${halves % 2 ? '30' : '00'}:00`;
    // Counts half hours since midnight: 18 is 09:00, 19 is 09:30, and the last start, 35, gives
    // 17:30 to 18:00. That makes 18 slots a day.
    for (let half = 18; half < 36; half++) slots.push({ startDate: time(half), endDate: time(half + 1) });
  }
  return slots;
}

/** The event's slots that have not begun, with the people who are free then. */
function freeSlots(
  call: ApiCall,
  personIds: string[],
  day?: string | null,
): (Span & { availablePersonIds: string[] })[] {
  const accepted = call.event.all('meeting').filter(({ status }) => status === 'Accepted');
  // Each person's busy spans are gathered once here instead of again for every slot.
  const busy = new Map(
    personIds.map((id) => [id, accepted.filter((meeting) => hasPerson(meeting, id)).flatMap(spansOf)]),
  );
  const now = localDateText();
  return eventSlots(call).flatMap((slot) => {
    // The text comparison relies on localDateText writing dates in the same form as the slots.
    if (slot.startDate <= now) return [];
    // The day may be a bare date or a date with a time, since only its first ten characters count.
    if (day && !day.startsWith(slot.startDate.slice(0, 10))) return [];
    const availablePersonIds = personIds.filter((id) => !busy.get(id)?.some((span) => overlap(span, slot)));
    return availablePersonIds.length > 0 ? { ...slot, availablePersonIds } : [];
  });
}

/** The slots in which an exhibitor receives attendees: those that it has booked, or else all of the event's. */
export function exhibitorSlots(call: ApiCall, exhibitorId: unknown): Span[] {
  const saved = call.event.get('partnertimeslots', String(exhibitorId))?.timeslots;
  // A saved list that is empty stays empty: the exhibitor then has no slots, instead of falling
  // back to the event's.
  return Array.isArray(saved) ? saved : eventSlots(call);
}

function availableTimeslots(call: ApiCall) {
  const meeting = myMeeting(call, call.params.id);
  const needed = personsOf(meeting).flatMap(({ personId, isOptional }) => (isOptional ? [] : personId));
  const offered = exhibitorSlots(call, meeting.exhibitorId);
  // freeSlots keeps a slot as soon as one person is free, so the count is compared here to require
  // everyone. If all participants are optional, no slot is returned.
  const timeslots = freeSlots(call, needed).filter(
    (slot) => slot.availablePersonIds.length === needed.length && offered.some((span) => overlap(span, slot)),
  );
  return { timeslots };
}

function setFeedback(call: ApiCall): unknown {
  const { event, me, fields, params } = call;
  const meetingPersonId = params.meetingPersonId ?? '';
  const meeting = event
    .all('meeting')
    .find((candidate) => personsOf(candidate).some(({ id }) => id === meetingPersonId));
  if (!meeting) throw new ApiError(404, `There is no participation "${meetingPersonId}".`);
  // The exhibitor route relies on staffAccount for access; on the other route the caller must take
  // part in the meeting.
  if (params.exhibitorId) staffAccount(call, params.exhibitorId);
  else myMeeting(call, meeting.id);
  const known = event.all('meetingfeedback').find((entry) => entry.meetingPersonId === meetingPersonId);
  // Reusing the known id keeps one feedback record per participation. The ids follow the body's
  // fields, so the body cannot overwrite them.
  return event.put('meetingfeedback', {
    ...fields,
    id: known?.id,
    meetingId: meeting.id,
    meetingPersonId,
    personId: me.id,
    exhibitorId: params.exhibitorId ?? null,
  });
}

const eventRoutes: Routes = {
  'GET meeting/me': (call) =>
    call.event
      .all('meeting')
      .filter(
        (meeting) => hasPerson(meeting, call.me.id) && changedSince(meeting, call.query.get('fromDate')),
      )
      .map((meeting) => meetingResponse(call, meeting)),
  'DELETE meeting/:id': (call) => {
    const meeting = myMeeting(call, call.params.id);
    // With three accepted people, one leaving still leaves two and the meeting stands. In a
    // meeting of two only one is left, so the whole meeting is cancelled.
    const left = personsOf(meeting).filter(
      ({ personId, status }) => personId !== call.me.id && status === 'Accepted',
    );
    return updateParticipation(
      call,
      meeting,
      { status: 'Canceled' },
      left.length < 2 ? { status: 'Canceled' } : {},
    );
  },
  'POST meeting/front/updatemeetingperson/:meetingPersonId': (call) => {
    const { event, me, params, fields } = call;
    const meeting = event
      .all('meeting')
      .find((candidate) =>
        personsOf(candidate).some(({ id, personId }) => id === params.meetingPersonId && personId === me.id),
      );
    if (!meeting) throw new ApiError(404, `There is no participation "${params.meetingPersonId}" of yours.`);
    return updateParticipation(call, meeting, { exhibitorAccountId: fields.exhibitorAccountId ?? null });
  },
  'POST meetingfeedback/front/setfeedback/:meetingPersonId': setFeedback,
  'POST meetingfeedback/:exhibitorId/front/setfeedback/:meetingPersonId': setFeedback,
  'POST meeting/front/accept/:id': replyToMeeting('Accepted'),
  'POST meeting/front/decline/:id': replyToMeeting('Declined'),
  'GET timeslot/front/availableDates': (call) => {
    const threadId = call.query.get('threadId');
    const people = threadId ? participantIds(threadOf(call, threadId)) : [call.me.id];
    // Unlike in availableTimeslots, a slot stays when just one of the people is free;
    // availablePersonIds tells who.
    return freeSlots(call, people, call.query.get('date')).flatMap((slot) => {
      // A missing capacity becomes 0, so the smallest free room will do. The slot reports that
      // room's capacity, not the one asked for.
      const room = freeRoom(call.event, slot, Number(call.query.get('capacity')));
      return room ? [{ ...slot, capacity: room.capacity }] : [];
    });
  },
  'POST timeslot/front/acceptrequestmeeting': replyToMeeting('Accepted'),
  'POST timeslot/front/declinerequestmeeting': replyToMeeting('Declined'),
  'POST timeslot/front/acceptmeetinginvitation': replyToInvitation(true),
  'POST timeslot/front/declinemeetinginvitation': replyToInvitation(false),
};

/** The same operations on the front API, under an event's id. */
const frontRoutes: Routes = {
  'POST :eventId/meeting/:id/accept': replyToMeeting('Accepted'),
  'POST :eventId/meeting/:id/decline': replyToMeeting('Declined'),
  'GET :eventId/meeting/:id/available-timeslots': availableTimeslots,
};

export const routes: FeatureRoutes = { event: eventRoutes, front: frontRoutes };
