/** The spreadsheets of an exhibitor's meetings and of its team's feedback on them. */

import type { Entity } from '../../model.ts';
import { runFrontQuery } from '../../query.ts';
import type { ApiCall, FeatureRoutes } from '../../routes.ts';
import { frontQuery } from '../content.ts';
import { personsOf } from '../meetings.ts';
import { spansOf } from '../timeSpans.ts';
import { workspaceMember } from './access.ts';
import { ofExhibitor } from './records.ts';
import { spreadsheetResponse } from './spreadsheet.ts';

/**
 * An id that finds no person yields an empty string instead of an error, so one missing person
 * does not stop the whole export.
 */
function nameOf({ event }: ApiCall, personId: unknown): string {
  const person = event.get('person', String(personId));
  return person ? `${person.firstname} ${person.lastname}` : '';
}

/**
 * Both exports share this, so they report a meeting alike. Only the first span counts; a meeting
 * without spans leaves start and end undefined.
 */
function summaryOf(call: ApiCall, meeting: Entity) {
  const [span] = spansOf(meeting);
  const names = personsOf(meeting).map(({ personId }) => nameOf(call, personId));
  return { start: span?.startDate, end: span?.endDate, place: meeting.location, people: names.join(', ') };
}

function meetingRow(call: ApiCall, meeting: Entity) {
  const { start, end, place, people } = summaryOf(call, meeting);
  // Team members carry an exhibitorAccountId, so the first participant without one is taken as the
  // attendee. Further participants of that sort appear only in the joined names.
  const attendee = personsOf(meeting).find(({ exhibitorAccountId }) => !exhibitorAccountId);
  // In Timeslots, place "Hall 2" and start S give "Hall 2 S"; without a place, trim drops the
  // leading space. Without a start the value is undefined, which becomes an empty cell.
  return {
    // The column "MeetingPersons" is a text, and also the start of the paths to the attendee's fields.
    MeetingPersons: { Person: call.event.get('person', attendee?.personId), toString: () => people },
    Timeslots: start && `${place ?? ''} ${start}`.trim(),
    StartDate: start,
    EndDate: end,
    Location: place,
  };
}

function feedbackRow(call: ApiCall, feedback: Entity) {
  const meeting = call.event.get('meeting', String(feedback.meetingId));
  const summary = meeting && summaryOf(call, meeting);
  // The stored feedback is spread first, so a computed column wins over a stored field of the same
  // name. If the meeting is not found, its four columns stay empty.
  return {
    ...feedback,
    Person: nameOf(call, feedback.personId),
    ExportMeetingStartDate: summary?.start,
    ExportMeetingEndDate: summary?.end,
    ExportMeetingLocation: summary?.place,
    ExportMeetingPersons: summary?.people,
  };
}

const rowsOf = (call: ApiCall, kind: string, toRow: (call: ApiCall, record: Entity) => object) =>
  runFrontQuery(ofExhibitor(call, kind), frontQuery(call.body), (record) => toRow(call, record)) as object[];

/** A column for each question of the exhibitor's feedback form. */
function questionColumns(call: ApiCall): Record<string, string> {
  const templates = call.event.fieldTemplates;
  // The exhibitor's own template replaces the general one as a whole; their fields are not merged.
  // With neither, no columns are added.
  const template =
    templates[`MeetingFeedback-${workspaceMember(call).exhibitorId}`] ?? templates.MeetingFeedback;
  const fields = (template?.fields ?? []) as { key: string; labels?: Record<string, string> }[];
  return Object.fromEntries(fields.map(({ key, labels }) => [key, labels?.en ?? key]));
}

export const routes: FeatureRoutes = {
  event: {
    'POST partnermeetings/:exhibitorId/front/export': (call) =>
      spreadsheetResponse(call, rowsOf(call, 'meeting', meetingRow)),
    'POST partnermeetingfeedbacks/:exhibitorId/front/export': (call) =>
      spreadsheetResponse(call, rowsOf(call, 'meetingfeedback', feedbackRow), questionColumns(call)),
  },
};
