/*
 * Answers requests about session registrations, meetings, meeting feedback and free time from the
 * records of one event. Handlers look up the record, check that the caller has a part in it where
 * that matters, and write with event.put. An answer to a meeting goes from answerMeeting through
 * answeredMeeting, which may first add the caller, to changeMyPart, which stores it and tells the
 * others. Accepted meetings then count as busy time in freeSlots. Unknown records raise an
 * ApiError, while a full or clashing session gives a code in a normal response.
 */
import type { Entity } from '../model.ts';
import { changedSince } from '../query.ts';
import { type ApiCall, ApiError, type Routes } from '../routes.ts';
import { localDateText } from '../store.ts';
import { staffAccount } from './leads.ts';
import { notification, participantIds, sendMessage, threadOf } from './people.ts';
import { publicPerson } from './views.ts';

/** What fills a person's days: session registrations, meetings and the time left for them. */

interface Span {
  /**
   * Compared as plain text, which follows the order of time only as long as all dates are written
   * in the same format.
   */
  startDate: string;
  endDate: string;
}

interface MeetingPerson {
  /**
   * Identifies the participation, not the person: feedback and the choice of an exhibitor account
   * refer to this id.
   */
  id: string;
  personId: string;
  status: string;
  isOwner: boolean;
  exhibitorAccountId?: unknown;
}

/**
 * Time slots win over the record's own dates. A record with neither has no spans and so never
 * overlaps anything.
 */
const spansOf = (record: Entity | undefined): Span[] =>
  Array.isArray(record?.timeslots) && record.timeslots.length > 0
    ? record.timeslots
    : typeof record?.startDate === 'string' && typeof record.endDate === 'string'
      ? [{ startDate: record.startDate, endDate: record.endDate }]
      : [];
/**
 * Both comparisons are strict, so 09:00 to 10:00 and 10:00 to 11:00 do not overlap.
 */
const overlap = (a: Span, b: Span) => a.startDate < b.endDate && b.startDate < a.endDate;

const registrations = ({ event, me }: ApiCall): Entity[] =>
  event.all('sessionperson').filter(({ personId }) => personId === me.id);

function sessionOf({ event, params }: ApiCall): Entity {
  const session = event.get('session', params.id);
  if (!session) throw new ApiError(404, `There is no session "${params.id}".`);
  return session;
}

function setRegistration(call: ApiCall, status: 'Active' | 'Deleted'): unknown {
  const { event, me } = call;
  const session = sessionOf(call);
  const mine = registrations(call);
  const known = mine.find(({ sessionId }) => sessionId === session.id);
  // No entry counts as "Deleted". Repeating a request therefore changes nothing, and leaving a
  // session one never joined cannot lower its count.
  if ((known?.status ?? 'Deleted') === status) return {};
  // Only sessions with a quota are counted and checked for clashes; the others can be joined at
  // any time.
  if (typeof session.quota === 'number') {
    const registered = Number(session.registered ?? 0) + (status === 'Active' ? 1 : -1);
    if (status === 'Active') {
      // With a quota of 20 and 20 registered, one more makes 21 and is refused. Both refusals
      // return before anything is written.
      if (registered > session.quota) return { code: 101 };
      // The session itself is not among these, as the caller's registration for it is not active
      // at this point.
      const taken = mine
        .filter((entry) => entry.status === 'Active')
        .map((entry) => event.get('session', String(entry.sessionId)))
        .filter((other) => typeof other?.quota === 'number');
      if (taken.some((other) => spansOf(other).some((a) => spansOf(session).some((b) => overlap(a, b))))) {
        return { code: 102 };
      }
    }
    event.put('session', { id: session.id, registered, placesAvailable: session.quota - registered });
  }
  // The id of a known entry is used again, so that coming back to a session does not add a second
  // entry for it.
  event.put('sessionperson', {
    id: known?.id,
    sessionId: session.id,
    personId: me.id,
    status,
    participationDate: localDateText(),
  });
  return {};
}

const personsOf = (meeting: Entity): MeetingPerson[] =>
  Array.isArray(meeting.meetingPersons) ? (meeting.meetingPersons as MeetingPerson[]) : [];

/**
 * Stored meetings hold only the ids of their people; the public view of each person is added here,
 * for the response.
 */
export function drawMeeting({ event }: ApiCall, meeting: Entity): Entity {
  return {
    ...meeting,
    meetingPersons: personsOf(meeting).map((entry) => ({
      ...entry,
      person: publicPerson(event.get('person', entry.personId)),
    })),
  };
}

const hasPerson = (meeting: Entity, personId: string) =>
  personsOf(meeting).some((entry) => entry.personId === personId);

/**
 * A meeting of other people gives the same 404 as one that does not exist.
 */
function myMeeting({ event, me }: ApiCall, id: unknown): Entity {
  const meeting = event.get('meeting', String(id));
  if (!meeting || !hasPerson(meeting, me.id))
    throw new ApiError(404, `There is no meeting "${id}" with you in it.`);
  return meeting;
}

/** Changes the caller's own part in a meeting, and tells the others. */
function changeMyPart(
  call: ApiCall,
  meeting: Entity,
  part: Partial<MeetingPerson>,
  changes: Partial<Entity> = {},
): Entity {
  const { event, me } = call;
  // The id and the people come after the changes, so no change can replace them. Everyone else's
  // entry is kept as it was.
  const changed = event.put('meeting', {
    ...changes,
    id: meeting.id,
    meetingPersons: personsOf(meeting).map((entry) =>
      entry.personId === me.id ? { ...entry, ...part } : entry,
    ),
  });
  for (const { personId } of personsOf(meeting)) if (personId !== me.id) call.notify(personId);
  return drawMeeting(call, changed);
}

/** The meeting that is answered. An invitation sent in a discussion names one that the invited is not part of yet. */
function answeredMeeting(call: ApiCall, thread: Entity | undefined): Entity {
  const { event, me, fields, params } = call;
  const id = params.id ?? fields.requestedMeetingId ?? fields.meetingId;
  const meeting = event.get('meeting', String(id));
  const isInvited =
    meeting && thread && participantIds(thread).some((personId) => hasPerson(meeting, personId));
  // The invitation counts only if someone in the discussion is already part of the meeting.
  // Otherwise, or if the caller is in it already, the usual check applies, with its 404 for
  // outsiders.
  if (!isInvited || hasPerson(meeting, me.id)) return myMeeting(call, id);
  const part: MeetingPerson = {
    id: crypto.randomUUID(),
    personId: me.id,
    status: 'Requested',
    isOwner: false,
  };
  // The newcomer is added before the answer is recorded, because changeMyPart only alters entries
  // that exist. The added entry also counts towards the size: declining an invitation to a meeting
  // of two leaves three entries, so the meeting goes on.
  return event.put('meeting', { id: meeting.id, meetingPersons: [...personsOf(meeting), part] });
}

/** Answers a meeting request or an invitation: by its id, and in the discussion where it came. */
function answerMeeting(status: 'Accepted' | 'Declined') {
  return (call: ApiCall): Entity => {
    const { me, fields } = call;
    const thread = fields.threadId ? threadOf(call, fields.threadId) : undefined;
    const meeting = answeredMeeting(call, thread);
    const { startDate, endDate, location, exhibitorAccountId } = fields;
    // The account is left out when none is given; as an undefined property it would overwrite the
    // one already chosen.
    const part: Partial<MeetingPerson> = exhibitorAccountId ? { status, exhibitorAccountId } : { status };
    const changes: Partial<Entity> = location ? { location } : {};
    // A new time is taken only with an acceptance and only if both ends are given; a refusal
    // leaves the time alone.
    if (status === 'Accepted' && startDate && endDate) {
      if (!(String(startDate) < String(endDate)))
        throw new ApiError(400, 'A meeting must end after it starts.');
      Object.assign(changes, { startDate, endDate });
    }
    // One refusal ends a meeting of two; a larger one goes on without the person.
    if (status === 'Accepted' || personsOf(meeting).length <= 2) changes.status = status;
    const answered = changeMyPart(call, meeting, part, changes);

    const text = fields.text ?? fields.reason;
    const owner = personsOf(meeting).find((entry) => entry.isOwner);
    // A text goes into the discussion as a message. Without a text or a discussion the owner gets
    // a notification instead, unless the caller is the owner.
    if (thread && text) sendMessage(call, thread, { text });
    else if (owner && owner.personId !== me.id) {
      notification(call, owner.personId, { message: `${me.firstname} ${status.toLowerCase()} your meeting` });
    }
    return answered;
  };
}

/** Half-hour slots over the event's days, with the people who are free then. */
export function freeSlots(
  { event }: ApiCall,
  personIds: string[],
  day?: string | null,
): (Span & { availablePersonIds: string[] })[] {
  const { startDate, endDate } = event.detail as { startDate?: string; endDate?: string };
  if (!startDate || !endDate) return [];
  // Only meetings whose own status is "Accepted" take up time; one that is merely requested still
  // leaves its slots on offer.
  const busy = new Map(
    personIds.map((personId) => [
      personId,
      event
        .all('meeting')
        .filter((meeting) => meeting.status === 'Accepted' && hasPerson(meeting, personId))
        .flatMap(spansOf),
    ]),
  );
  const slots: (Span & { availablePersonIds: string[] })[] = [];
  const last = new Date(endDate);
  for (const date = new Date(startDate); date <= last; date.setDate(date.getDate() + 1)) {
    const dayText = localDateText(date).slice(0, 10);
    // The requested day may carry a time after its date, so only its start is compared.
    if (day && !day.startsWith(dayText)) continue;
    // Counts half hours from midnight: 18 is 09:00 and 35 is 17:30, whose slot ends at 18:00. That
    // makes 18 slots a day.
    for (let half = 18; half < 36; half++) {
      const time = (halves: number) =>
        `${dayText}T${String(Math.floor(halves / 2)).padStart(2, '0')}:${halves % 2 ? '30' : '00'}:00`;
      const slot = { startDate: time(half), endDate: time(half + 1) };
      // A slot is offered as soon as one person is free; the list tells who, so the caller can see
      // whether it suits everybody.
      const availablePersonIds = personIds.filter((id) => !busy.get(id)?.some((span) => overlap(span, slot)));
      if (availablePersonIds.length > 0) slots.push({ ...slot, availablePersonIds });
    }
  }
  return slots;
}

function setFeedback(call: ApiCall): unknown {
  const { event, me, fields, params } = call;
  const meetingPersonId = params.meetingPersonId ?? '';
  const meeting = event
    .all('meeting')
    .find((candidate) => personsOf(candidate).some(({ id }) => id === meetingPersonId));
  if (!meeting) throw new ApiError(404, `There is no participation "${meetingPersonId}".`);
  // Feedback given for an exhibitor goes through staffAccount; any other requires the caller to be
  // part of the meeting.
  if (params.exhibitorId) staffAccount(call, params.exhibitorId);
  else myMeeting(call, meeting.id);
  const known = event.all('meetingfeedback').find((entry) => entry.meetingPersonId === meetingPersonId);
  // The fields of the request come first, so that the ids below win over fields of the same name.
  // With the known id, a second feedback on a participation takes the place of the first.
  return event.put('meetingfeedback', {
    ...fields,
    id: known?.id,
    meetingId: meeting.id,
    meetingPersonId,
    personId: me.id,
    exhibitorId: params.exhibitorId ?? null,
  });
}

export const agendaRoutes: Routes = {
  'GET session/front/mine': registrations,
  'POST session/front/:id/register': (call) => setRegistration(call, 'Active'),
  'POST session/front/:id/unregister': (call) => setRegistration(call, 'Deleted'),
  'GET session/front/recommended/:id': (call) => {
    const themes = (session: Entity) =>
      (Array.isArray(session.eventThemes) ? session.eventThemes : []).map((theme) => theme.id);
    const session = sessionOf(call);
    const wanted = new Set(themes(session));
    // One shared theme is enough. A session without themes gets no recommendations.
    const alike = call.event
      .all('session')
      .filter((other) => other.id !== session.id && themes(other).some((id) => wanted.has(id)));
    return { recommended: alike.slice(0, 6).map(({ id }) => ({ id })) };
  },
  'GET meeting/me': (call) =>
    call.event
      .all('meeting')
      .filter(
        (meeting) => hasPerson(meeting, call.me.id) && changedSince(meeting, call.query.get('fromDate')),
      )
      .map((meeting) => drawMeeting(call, meeting)),
  'DELETE meeting/:id': (call) => {
    const meeting = myMeeting(call, call.params.id);
    // Counts the others who have accepted. If three had and one leaves, two remain and the meeting
    // goes on; in a meeting of two, one remains and it is canceled as a whole. The record is kept
    // in both cases.
    const left = personsOf(meeting).filter(
      ({ personId, status }) => personId !== call.me.id && status === 'Accepted',
    );
    return changeMyPart(call, meeting, { status: 'Canceled' }, left.length < 2 ? { status: 'Canceled' } : {});
  },
  'POST meeting/front/updatemeetingperson/:meetingPersonId': (call) => {
    const { event, me, params, fields } = call;
    // The participation must have this id and belong to the caller, so nobody can choose the
    // account for someone else.
    const meeting = event
      .all('meeting')
      .find((candidate) =>
        personsOf(candidate).some(({ id, personId }) => id === params.meetingPersonId && personId === me.id),
      );
    if (!meeting) throw new ApiError(404, `There is no participation "${params.meetingPersonId}" of yours.`);
    return changeMyPart(call, meeting, { exhibitorAccountId: fields.exhibitorAccountId ?? null });
  },
  'POST meetingfeedback/front/setfeedback/:meetingPersonId': setFeedback,
  'POST meetingfeedback/:exhibitorId/front/setfeedback/:meetingPersonId': setFeedback,
  'POST meeting/front/accept/:id': answerMeeting('Accepted'),
  'POST meeting/front/decline/:id': answerMeeting('Declined'),
  'GET timeslot/front/availableDates': (call) => {
    const threadId = call.query.get('threadId');
    // Without a discussion, only the caller's own time is looked at.
    const people = threadId ? participantIds(threadOf(call, threadId)) : [call.me.id];
    return freeSlots(call, people, call.query.get('date'));
  },
  'POST timeslot/front/acceptrequestmeeting': answerMeeting('Accepted'),
  'POST timeslot/front/declinerequestmeeting': answerMeeting('Declined'),
  'POST timeslot/front/acceptmeetinginvitation': answerMeeting('Accepted'),
  'POST timeslot/front/declinemeetinginvitation': answerMeeting('Declined'),
};

/** The same answers on the front API, below an event's id. */
export const meetingAnswers: Routes = {
  'POST :eventId/meeting/:id/accept': answerMeeting('Accepted'),
  'POST :eventId/meeting/:id/decline': answerMeeting('Declined'),
  'GET :eventId/meeting/:id/available-timeslots': (call) => {
    // Ends in a 404 for anyone outside the meeting, before the free time of its people is worked
    // out.
    const meeting = myMeeting(call, call.params.id);
    return {
      timeslots: freeSlots(
        call,
        personsOf(meeting).map(({ personId }) => personId),
      ),
    };
  },
};
