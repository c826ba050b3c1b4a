/** An exhibitor's meetings, the attendees whom it may meet, and the slots that it books for them. */

import type { EventDetail } from '#app/types/records.ts';
import { bag, same } from '../../demo/text.ts';
import type { Entity } from '../../model.ts';
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../../routes.ts';
import { eventSlots, exhibitorSlots, type MeetingPerson, meetingResponse, personsOf } from '../meetings.ts';
import { isInNetworking } from '../networking/visibility.ts';
import { notification } from '../notifications.ts';
import { overlap, type Span, spansOf } from '../timeSpans.ts';
import { knownPerson, publicPerson, queryHandler, withPeople } from '../views.ts';
import { workspaceMember } from './access.ts';
import { ofExhibitor } from './records.ts';

/**
 * Caps the business meetings that are open at one time, not those ever requested: one that is
 * canceled or declined gives its place back.
 */
const invitationQuota = 25;
const timeslotQuota = 16;

const exhibitorOf = (call: ApiCall) => workspaceMember(call).exhibitorId;

const staff = (call: ApiCall) =>
  ofExhibitor(call, 'exhibitor/account').map((account) => withPeople(call.event, account, knownPerson));

const isBusinessMeeting = ({ meetingKind }: Entity) => meetingKind === 'BusinessMeeting';
/**
 * Any other status, such as "Canceled", no longer counts against the quota and can no longer be
 * accepted.
 */
const isOpen = ({ status }: Entity) => status === 'Requested' || status === 'Accepted';

/** A meeting as the workspace reads it: each participant with their exhibitor, each slot with its room. */
function workspaceMeeting(call: ApiCall, stored: Entity): Entity {
  const meeting = meetingResponse(call, stored, knownPerson);
  const timeslots = (meeting.timeslots ?? []) as { roomName?: string }[];
  // An attendee has no exhibitorAccountId, so the look-up finds nothing and exhibitorAccount
  // becomes null. The key is therefore present on every participant.
  return {
    ...meeting,
    timeslots: timeslots.map((slot) => ({ ...slot, room: { name: slot.roomName } })),
    meetingPersons: personsOf(meeting).map((entry) => ({
      ...entry,
      isOptional: Boolean(entry.isOptional),
      exhibitorAccount: call.event.get('exhibitor/account', String(entry.exhibitorAccountId)) ?? null,
    })),
  };
}

const meetings = (call: ApiCall) =>
  ofExhibitor(call, 'meeting').map((meeting) => workspaceMeeting(call, meeting));

/**
 * The kind is tested after the conversion, so workspaceMeeting has to keep meetingKind on its
 * result.
 */
const businessMeetings = (call: ApiCall) => meetings(call).filter(isBusinessMeeting);

/** Those open to networking. A look-up by id also finds the team and the people of the exhibitor's meetings. */
function attendees(call: ApiCall): unknown[] {
  // Reading the team first also checks the caller's access, so a stranger is refused before the
  // event's configuration is looked at.
  const own = new Set(staff(call).map(({ personId }) => personId));
  const { configuration } = call.event.detail as Pick<EventDetail, 'configuration'>;
  // Only an explicit false closes the feature. A configuration that lacks any of these levels
  // leaves it open.
  if (configuration?.exhibitors?.businessMeetingConfig?.enabled === false)
    throw new ApiError(403, 'This event has no business meetings.');
  // Object() turns missing filters into an empty object, so the destructuring cannot throw on a
  // request without them.
  const { id: wanted } = Object(call.fields.filters);
  // A known id lifts the restriction for the whole list, not just for that person. The query that
  // runs on this list has to apply the id filter itself to narrow it again.
  const isKnown =
    own.has(wanted) ||
    ofExhibitor(call, 'meeting').some((meeting) =>
      personsOf(meeting).some(({ personId }) => personId === wanted),
    );
  return call.event
    .all('person')
    .filter((person) => isKnown || (isInNetworking(person) && !own.has(person.id)))
    .map(publicPerson);
}

/**
 * Runs the same query as the list route and keeps only its total, so a count and its list follow
 * the same filters.
 */
const count = (list: (call: ApiCall) => unknown[]) => (call: ApiCall) => queryHandler(list)(call).totalCount;

/**
 * A meeting with several spans contributes each of them. Requested meetings do not occupy a slot.
 */
const acceptedSpans = (records: Entity[]): Span[] =>
  records.filter(({ status }) => status === 'Accepted').flatMap(spansOf);

function slots(call: ApiCall) {
  // The record's id is the exhibitor's id, so there is one per exhibitor. It may not exist yet, in
  // which case no slot is booked or reserved.
  const saved = call.event.get('partnertimeslots', exhibitorOf(call));
  const used = acceptedSpans(ofExhibitor(call, 'meeting'));
  return eventSlots(call).map((slot) => {
    // Spans are compared by overlap, not equality: a meeting that covers part of a slot marks the
    // whole slot. Anything but a list counts as no spans.
    const isIn = (spans: unknown) => Array.isArray(spans) && spans.some((span) => overlap(span, slot));
    return {
      ...slot,
      used: isIn(used),
      booked: isIn(saved?.timeslots),
      bookedByOrganisation: isIn(saved?.reserved),
    };
  });
}

function bookSlots(call: ApiCall): unknown {
  const id = exhibitorOf(call);
  if (!Array.isArray(call.body)) throw new ApiError(400, 'The chosen time slots must be a list.');
  const booked = slots(call).filter((slot) => slot.booked).length;
  // An exhibitor that already has more than the quota may save as many again. With 18 booked the
  // limit is 18; with 3 booked it is 16.
  if (call.body.length > Math.max(timeslotQuota, booked))
    throw new ApiError(400, `At most ${timeslotQuota} slots can be booked.`);
  // Only the two dates are kept from each entry, so other properties that the client sends are not
  // stored.
  const timeslots = call.body.map(({ startDate, endDate }) => ({ startDate, endDate }));
  return call.event.put('partnertimeslots', { id, timeslots });
}

function status(call: ApiCall) {
  const own = ofExhibitor(call, 'meeting');
  const used = acceptedSpans(own);
  const offered = exhibitorSlots(call, exhibitorOf(call));
  // With 23 open business meetings, available is 25 - 23 = 2; with 27 it is 0, not -2.
  // freeTimeslots counts the offered slots that no accepted meeting overlaps, so a pending request
  // lowers available but not freeTimeslots.
  return {
    quota: invitationQuota,
    available: Math.max(0, invitationQuota - own.filter(isBusinessMeeting).filter(isOpen).length),
    timeslotQuota,
    selectedTimeslots: slots(call).filter(({ booked }) => booked).length,
    freeTimeslots: offered.filter((slot) => !used.some((span) => overlap(span, slot))).length,
  };
}

/** A member is busy while they have a meeting in every slot of the exhibitor. */
function accountsWithAvailability(call: ApiCall) {
  const offered = exhibitorSlots(call, exhibitorOf(call));
  return staff(call).map(({ id, personId, person }) => {
    // The search covers the meetings of the whole event, so a member whom another exhibitor's
    // accepted meeting occupies is not offered as free.
    const taken = acceptedSpans(
      call.event
        .all('meeting')
        .filter((meeting) => personsOf(meeting).some((entry) => entry.personId === personId)),
    );
    // One slot without an overlap is enough. If the exhibitor offers no slots, some() is false on
    // the empty list and everyone is "busy".
    const isFree = offered.some((slot) => !taken.some((span) => overlap(span, slot)));
    return { exhibitorAccount: { id, person }, availability: isFree ? 'free' : 'busy' };
  });
}

/** The participations of the accounts that a request names. Those among `known` keep their ids. */
function chosenMembers(call: ApiCall, known: MeetingPerson[] = []): MeetingPerson[] {
  const chosen = Array.isArray(call.fields.exhibitorAccounts) ? call.fields.exhibitorAccounts : [];
  const team = staff(call);
  const members = chosen.map(({ id, isOptional }) => {
    const account = team.find((candidate) => candidate.id === id);
    if (!account) throw new ApiError(400, `The exhibitor has no account "${id}".`);
    // Reusing the id keeps a participation the same across updates. Ownership is always reset here
    // and left to withOwner, which must therefore run on the result.
    return {
      id: known.find(({ exhibitorAccountId }) => exhibitorAccountId === id)?.id ?? crypto.randomUUID(),
      personId: String(account.personId),
      exhibitorAccountId: id,
      status: 'Accepted',
      isOwner: false,
      isOptional: Boolean(isOptional),
    };
  });
  // every() is true for an empty list, so this also refuses a request that names no accounts at
  // all.
  if (members.every(({ isOptional }) => isOptional))
    throw new ApiError(400, 'A meeting needs a mandatory member.');
  return members;
}

/** Makes the first mandatory participant the owner, unless there is one. */
function withOwner(participants: MeetingPerson[]): MeetingPerson[] {
  // With A optional, B mandatory and then the attendee, B becomes the owner. An owner already in
  // the list keeps the role wherever they stand, so the order matters only when there is none.
  const owner =
    participants.find(({ isOwner }) => isOwner) ?? participants.find(({ isOptional }) => !isOptional);
  return participants.map((entry) => ({ ...entry, isOwner: entry === owner }));
}

function requestMeeting(call: ApiCall): Entity {
  const { title, description, personId } = call.fields;
  const exhibitorId = exhibitorOf(call);
  const person = call.event.get('person', String(personId));
  // The exhibitor's own people cannot be invited as attendees; they join through exhibitorAccounts
  // instead.
  if (!person || staff(call).some((account) => account.personId === personId))
    throw new ApiError(400, 'The personId names no attendee of this event.');
  // The quota is worked out afresh from the stored meetings. The 25th open meeting is still
  // accepted, since 24 leave 1 available; the 26th is refused.
  if (status(call).available < 1) throw new ApiError(400, 'The business meeting quota is exceeded.');
  // The attendee still has to answer, so they start as "Requested", while the members whom the
  // exhibitor chose start as "Accepted".
  const attendee = { id: crypto.randomUUID(), personId: person.id, status: 'Requested', isOwner: false };
  const meeting = call.event.put('meeting', {
    title,
    description,
    exhibitorId,
    status: 'Requested',
    meetingKind: 'BusinessMeeting',
    meetingCreationDate: new Date().toISOString(),
    meetingPersons: withOwner([...chosenMembers(call), attendee]),
  });
  notification(call, person.id, {
    message: title ? same(String(title)) : bag('Meeting request', 'Demande de rendez-vous'),
  });
  return workspaceMeeting(call, meeting);
}

/**
 * Turns a function that works out the changes into a route handler. The handler looks only among
 * the exhibitor's own meetings, so the id of another exhibitor's meeting gives a 404.
 */
const changeMeeting = (changes: (call: ApiCall, meeting: Entity) => Partial<Entity>) => (call: ApiCall) => {
  const meeting = ofExhibitor(call, 'meeting').find(({ id }) => id === call.params.meetingId);
  if (!meeting) throw new ApiError(404, `There is no meeting "${call.params.meetingId}" of this exhibitor.`);
  // The participants are read before the write because an update can drop some of them, and those
  // must be notified too.
  const before = personsOf(meeting);
  // The changes are worked out before anything is written, so an error thrown there leaves the
  // meeting as it was. The id comes last so that no change can redirect the write.
  const changed = call.event.put('meeting', { ...changes(call, meeting), id: meeting.id });
  // The set holds each person once, so someone who took part both before and after gets a single
  // notification.
  for (const id of new Set([...before, ...personsOf(changed)].map(({ personId }) => personId)))
    call.notify(id);
  return workspaceMeeting(call, changed);
};

/** What an update changes: the team's side, and the slot and place if it names them. */
function update(call: ApiCall, meeting: Entity) {
  // The defaults apply only to fields that are absent; a null in the request is taken as a value.
  const {
    startDate = meeting.startDate,
    endDate = meeting.endDate,
    location = meeting.location,
  } = call.fields;
  const own = new Set<unknown>(staff(call).map(({ id }) => id));
  // Everyone outside the exhibitor's team is carried over. The team's side is rebuilt from the
  // request: if A and B took part and only B is named, A leaves the meeting.
  const others = personsOf(meeting).filter(({ exhibitorAccountId }) => !own.has(exhibitorAccountId));
  const meetingPersons = withOwner([...chosenMembers(call, personsOf(meeting)), ...others]);
  return { startDate, endDate, location, meetingPersons };
}

const accept = changeMeeting((call, meeting) => {
  // This has to precede the update, or a canceled meeting would become "Accepted" again.
  if (!isOpen(meeting)) throw new ApiError(400, 'This meeting was canceled or declined.');
  const changes = update(call, meeting);
  // Chosen members are "Accepted" already, so this matters when the owner is one of the others. An
  // attendee who is not the owner keeps their own status.
  const meetingPersons = changes.meetingPersons.map((entry) =>
    entry.isOwner ? { ...entry, status: 'Accepted' } : entry,
  );
  return { ...changes, meetingPersons, status: 'Accepted' };
});

const cancel = changeMeeting(() => ({ status: 'Canceled' }));

const exhibitorRoutes: Routes = {
  'POST businessmeeting/person/query': queryHandler(attendees),
  'POST businessmeeting/person/count': count(attendees),
  'GET businessmeeting/status': status,
  'GET businessmeeting/timeslots': slots,
  'POST businessmeeting/timeslots': bookSlots,
  'POST businessmeeting/account/query': (call) => {
    // The request's `selects` describe the account, not the entry around it.
    const data = accountsWithAvailability(call);
    // The list is returned whole, so the total is simply its length.
    return { data, totalCount: data.length };
  },
  'POST account/query': queryHandler(staff),
  'POST businessmeeting/query': queryHandler(businessMeetings),
  'POST businessmeeting/count': count(businessMeetings),
  'POST meeting/query': queryHandler(meetings),
  'POST meeting/count': count(meetings),
  'POST businessmeeting': requestMeeting,
  'POST businessmeeting/:meetingId/send-request-again': changeMeeting(() => ({
    lastContactDate: new Date().toISOString(),
  })),
  'POST businessmeeting/:meetingId/cancel': cancel,
  'POST businessmeeting/:meetingId': changeMeeting(update),
  'POST meeting/:meetingId/accept': accept,
  'POST meeting/:meetingId/cancel': cancel,
};

/**
 * The replacement touches only the first space, the one after the method: "GET
 * businessmeeting/status" becomes "GET :eventId/partner/:exhibitorId/businessmeeting/status". Each
 * handler can thus rely on the exhibitorId parameter.
 */
export const routes: FeatureRoutes = {
  front: Object.fromEntries(
    Object.entries(exhibitorRoutes).map(([row, handle]) => [
      row.replace(' ', ' :eventId/partner/:exhibitorId/'),
      handle,
    ]),
  ),
};
