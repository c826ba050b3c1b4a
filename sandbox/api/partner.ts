/*
 * Answers the requests of an exhibitor's workspace: who is on the team, whom it may meet, its
 * meetings and time slots, and the template of its lead form. Each handler passes through
 * staffAccount, mostly by way of exhibitorOf, so a caller without an account at the exhibitor gets
 * a 403. The lists are plain functions of the call; queryHandler makes routes of them and count
 * reduces them to a total. Changes go to the event's store, and a meeting is changed by first
 * finding it in the exhibitor's own list.
 */
import type { Entity } from '../model.ts';
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../routes.ts';
import { freeSlots, meetingResponse } from './meetings.ts';
import { staffAccount } from './partner/access.ts';
import { isInNetworking, notification } from './people.ts';
import { publicPerson, queryHandler, withPeople } from './views.ts';

/** An exhibitor's own workspace: its staff, the people it may meet, its meetings and its lead form. */

const exhibitorOf = (call: ApiCall): string => {
  const exhibitorId = call.params.exhibitorId ?? '';
  // Throws before the id is returned, so code that holds the result has passed the check. No roles
  // are named, so any account of the team is enough.
  staffAccount(call, exhibitorId);
  return exhibitorId;
};

const staff = (call: ApiCall): Entity[] => {
  const exhibitorId = exhibitorOf(call);
  return call.event
    .all('exhibitor/account')
    .filter((account) => account.exhibitorId === exhibitorId)
    .map((account) => withPeople(call.event, account));
};

const visitors = (call: ApiCall): unknown[] => {
  // The team's own people are left out, so colleagues are not offered as visitors to meet. Going
  // through staff also brings the access check.
  const own = new Set(staff(call).map(({ personId }) => personId));
  return call.event
    .all('person')
    .filter((person) => isInNetworking(person) && !own.has(person.id))
    .map(publicPerson);
};

const meetings = (call: ApiCall): Entity[] => {
  const exhibitorId = exhibitorOf(call);
  return call.event
    .all('meeting')
    .filter((meeting) => meeting.exhibitorId === exhibitorId)
    .map((meeting) => meetingResponse(call, meeting));
};

/**
 * Runs the same query handler as the list route and keeps its total, so a count and its list apply
 * the same filters.
 */
const count = (list: (call: ApiCall) => unknown[]) => (call: ApiCall) => queryHandler(list)(call).totalCount;

/** The chosen accounts attend for the exhibitor; the invited person still has to accept. */
function participants(call: ApiCall, personId: unknown): unknown[] {
  // Anything but a list counts as nobody chosen, which leaves the invited person as the sole
  // participant.
  const accounts = Array.isArray(call.fields.exhibitorAccounts) ? call.fields.exhibitorAccounts : [];
  // Filtering the staff, instead of mapping the request, ignores ids from outside the team and
  // counts a repeated id once. The order is that of the staff list: if it holds a then b, a
  // request for b and a still makes a the owner.
  const chosen = staff(call).filter(({ id }) => accounts.some((account) => account.id === id));
  return [
    ...chosen.map((account, index) => ({
      id: crypto.randomUUID(),
      personId: account.personId,
      exhibitorAccountId: account.id,
      status: 'Accepted',
      isOwner: index === 0,
    })),
    { id: crypto.randomUUID(), personId, status: 'Requested', isOwner: false },
  ];
}

/**
 * The access check comes first, so an outsider gets a 403 whether or not the personId exists.
 */
function requestMeeting(call: ApiCall): Entity {
  const { event, fields } = call;
  const exhibitorId = exhibitorOf(call);
  const person = event.get('person', String(fields.personId));
  if (!person) throw new ApiError(400, 'The personId names nobody of this event.');
  const { title, description, startDate, endDate, location } = fields;
  // Five fields are taken from the request by name. The exhibitor, the status and the participants
  // are set here, so a body cannot choose them.
  const meeting = event.put('meeting', {
    title,
    description,
    startDate,
    endDate,
    location,
    exhibitorId,
    status: 'Requested',
    meetingPersons: participants(call, person.id),
  });
  notification(call, person.id, { message: String(title ?? 'Meeting request') });
  return meetingResponse(call, meeting);
}

/**
 * Makes a handler that applies the given changes to one meeting. The search covers the exhibitor's
 * own meetings, so another exhibitor's meeting id gives a 404.
 */
const changeMeeting = (changes: (call: ApiCall) => Partial<Entity>) => (call: ApiCall) => {
  const meeting = meetings(call).find(({ id }) => id === call.params.meetingId);
  if (!meeting) throw new ApiError(404, `There is no meeting "${call.params.meetingId}" of this exhibitor.`);
  // The id comes after the changes, so they cannot direct the write to another meeting.
  const changed = call.event.put('meeting', { ...changes(call), id: meeting.id });
  // Each participant is notified, on both sides of the meeting, once the change is stored.
  for (const { personId } of meeting.meetingPersons as { personId: string }[]) call.notify(personId);
  return meetingResponse(call, changed);
};

/**
 * Picks these three fields alone, so the route that moves a meeting cannot alter its status or
 * participants.
 */
const dates = ({ fields: { startDate, endDate, location } }: ApiCall) => ({ startDate, endDate, location });
const accept = changeMeeting((call) => ({ ...dates(call), status: 'Accepted' }));
const cancel = changeMeeting(() => ({ status: 'Canceled' }));

/**
 * Joins the team's free slots with the ones the exhibitor has chosen. A slot is booked as soon as
 * one member is missing: with three people and two available, 2 < 3 gives true.
 */
const slots = (call: ApiCall) => {
  const people = staff(call).map(({ personId }) => String(personId));
  // The record's id is the exhibitor's id, so there is one saved choice per exhibitor. Before the
  // first save the list is empty and no slot is marked as used.
  const saved = call.event.get('partnertimeslots', exhibitorOf(call));
  const chosen = Array.isArray(saved?.timeslots) ? saved.timeslots : [];
  return freeSlots(call, people).map((slot) => ({
    ...slot,
    used: chosen.some((other) => other.startDate === slot.startDate),
    booked: slot.availablePersonIds.length < people.length,
    bookedByOrganisation: false,
  }));
};

/**
 * Serves both as the last part of the route and as the name of the stored collection.
 */
const scanTemplate = 'exhibitorscantemplate';

/**
 * Inserts the common prefix after the method: "POST meeting/count" becomes "POST
 * :eventId/partner/:exhibitorId/meeting/count".
 */
const underPartner = (routes: Routes): Routes =>
  Object.fromEntries(
    Object.entries(routes).map(([row, handle]) => [
      row.replace(' ', ' :eventId/partner/:exhibitorId/'),
      handle,
    ]),
  );

const frontRoutes: Routes = {
  // The exhibitor's own template wins, then the event's, then an empty form.
  [`GET exhibitor/:eventId/:exhibitorId/${scanTemplate}`]: (call) => ({
    template: call.event.get(scanTemplate, exhibitorOf(call))?.template ??
      call.event.fieldTemplates.ExhibitorScan ?? { fields: [] },
  }),
  [`POST exhibitor/:eventId/:exhibitorId/${scanTemplate}`]: (call) => {
    // Reading the form is open to the whole team, but changing it takes the ADMIN role.
    staffAccount(call, call.params.exhibitorId ?? '', ['ADMIN']);
    if (!Array.isArray(call.fields.fields)) throw new ApiError(400, 'A lead form needs its list of fields.');
    return call.event.put(scanTemplate, { id: call.params.exhibitorId, template: call.fields });
  },
  ...underPartner({
    'POST businessmeeting/person/query': queryHandler(visitors),
    'POST businessmeeting/person/count': count(visitors),
    'GET businessmeeting/status': (call) => {
      // With ten slots of which three are booked, this reports 7 free and a quota of 10.
      const free = slots(call).filter(({ booked }) => !booked).length;
      return { available: free > 0, freeTimeslots: free, timeslotQuota: slots(call).length };
    },
    'GET businessmeeting/timeslots': slots,
    'POST businessmeeting/timeslots': (call) => {
      // The payload is a bare list, so it is read from body and not from fields. It replaces the
      // saved choice as a whole.
      if (!Array.isArray(call.body)) throw new ApiError(400, 'The chosen time slots must be a list.');
      return call.event.put('partnertimeslots', { id: exhibitorOf(call), timeslots: call.body });
    },
    'POST businessmeeting/account/query': queryHandler((call) =>
      staff(call).map(({ id, person }) => ({ exhibitorAccount: { id, person }, availability: true })),
    ),
    'POST account/query': queryHandler(staff),
    'POST businessmeeting/query': queryHandler(meetings),
    'POST businessmeeting/count': count(meetings),
    'POST meeting/query': queryHandler(meetings),
    'POST meeting/count': count(meetings),
    'POST businessmeeting': requestMeeting,
    'POST businessmeeting/:meetingId/send-request-again': changeMeeting(() => ({ status: 'Requested' })),
    'POST businessmeeting/:meetingId/cancel': cancel,
    'POST businessmeeting/:meetingId': changeMeeting(dates),
    'POST meeting/:meetingId/accept': accept,
    'POST meeting/:meetingId/cancel': cancel,
  }),
};

export const routes: FeatureRoutes = { front: frontRoutes };
