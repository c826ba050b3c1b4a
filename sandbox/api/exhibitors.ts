/** What attendees ask of exhibitors, and what exhibitors learn about their sessions. */
import type { Entity } from '../model.ts';
import { type ApiCall, ApiError, type FeatureRoutes } from '../routes.ts';
import { workspaceMember } from './partner/access.ts';
import { spreadsheetResponse } from './partner/spreadsheet.ts';

/**
 * Only the location is read from the payload. The full request text is stored on the meeting as it
 * came.
 */
interface MeetingPayload {
  location?: string;
}

/** `request` is JSON text inside the JSON body, or null. */
function payloadOf(request: unknown): MeetingPayload {
  if (request == null) return {};
  try {
    // An object is turned into "[object Object]" by JSON.parse, which then throws. The text "null"
    // parses, but reading its payload throws as well, so both end as a 400. Text without a payload
    // gives an empty one.
    return JSON.parse(request as string).payload ?? {};
  } catch {
    throw new ApiError(400, 'The request must be JSON text.');
  }
}

/** Creates a requested meeting with the chosen staff member, or else the exhibitor's first. */
function requestMeeting({ event, me, fields }: ApiCall): Entity {
  const { exhibitorId, exhibitorAccountId, title, kind } = fields;
  const staff = event.all('exhibitor/account').filter((account) => account.exhibitorId === exhibitorId);
  // An account id that isn't among this exhibitor's staff is not an error: the first account is
  // used.
  const account = staff.find(({ id }) => id === exhibitorAccountId) ?? staff[0];
  if (!account) throw new ApiError(404, `There is no exhibitor "${exhibitorId}" with staff.`);
  // Parsed before anything is stored, so a malformed request leaves no meeting behind.
  const { location } = payloadOf(fields.request);
  return event.put('meeting', {
    title,
    meetingKind: kind,
    meetingCreationDate: new Date().toISOString(),
    exhibitorId,
    location,
    request: fields.request ?? undefined,
    status: 'Requested',
    meetingPersons: [
      { id: crypto.randomUUID(), personId: me.id, status: 'Requested', isOwner: true },
      {
        id: crypto.randomUUID(),
        personId: account.personId,
        exhibitorAccountId: account.id,
        status: 'Requested',
        isOwner: false,
      },
    ],
  });
}

/** One row per registration to a session of the exhibitor, by column name. */
function sessionLeads({ event }: ApiCall, exhibitorId: string): Record<string, unknown>[] {
  return event
    .all('sessionperson')
    .flatMap(({ sessionId, personId, status, validFrom, participationDate }) => {
      const session = event.get('session', String(sessionId));
      const person = event.get('person', String(personId));
      // A session can have several exhibitors, and its registrations count as leads for each of
      // them.
      const isOwn = (session?.exhibitors as Entity[] | undefined)?.some(({ id }) => id === exhibitorId);
      // An empty array makes flatMap drop the registration, while the object below becomes one
      // row.
      if (!session || !person || !isOwn || status !== 'Active') return [];
      // The keys are the column names that the caller's ColumnLabels refer to, so renaming one
      // breaks its label. The session title is the first language's.
      return {
        Session: Object.values(session.title ?? {})[0],
        RegistrationDate: validFrom,
        ParticipationDate: participationDate,
        PersonFirstname: person.firstname,
        PersonLastname: person.lastname,
        PersonEmail: person.mail,
        PersonCompany: person.company,
        PersonJobTitle: person.jobTitle,
      };
    });
}

function exportSessionLeads(call: ApiCall): Promise<Response> {
  // Runs before any lead is read, so a caller who is refused here causes no export.
  const { exhibitorId } = workspaceMember(call);
  return spreadsheetResponse(call, sessionLeads(call, exhibitorId));
}

export const routes: FeatureRoutes = {
  event: { 'POST partnerscans/:exhibitorId/front/session/leads': exportSessionLeads },
  front: {
    'POST :eventId/meeting/exhibitor': (call) => {
      const meeting = requestMeeting(call);
      // Both participants are notified, including the attendee who asked.
      for (const { personId } of meeting.meetingPersons as Entity[]) call.notify(personId);
      return meeting;
    },
  },
};
