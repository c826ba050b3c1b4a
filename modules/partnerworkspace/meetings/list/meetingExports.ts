/*
 * Starts the two downloads of the meetings list, each with a dated file name, a sort order and
 * translated headers keyed by column. Both return the promise of the request, which lets the
 * caller report a failure.
 */
import type { RequestManagers } from '#app/types/requests.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { personColumnLabels } from '../../leads/exportColumns.ts';
import { datedFileName } from '../../shared/datedFileName.ts';
import { partnerApi } from '../../shared/partnerApi.ts';

/** By column, the end of the text key of its header. */
const meetingColumns = {
  MeetingPersons: 'feedback.meetingpersons',
  Timeslots: 'timeslots',
  StartDate: 'feedback.meetingstart',
  EndDate: 'feedback.meetingend',
  Location: 'feedback.meetinglocation',
  'MeetingPersons.Person.Firstname': 'export.column.personfirstname',
  'MeetingPersons.Person.Lastname': 'export.column.personlastname',
  'MeetingPersons.Person.Mail': 'export.column.personemail',
  'MeetingPersons.Person.Company': 'export.column.personcompany',
  'MeetingPersons.Person.JobTitle': 'export.column.personjobtitle',
};

const feedbackColumns = {
  Person: 'feedback.exhibitoraccount',
  ExportMeetingStartDate: 'feedback.meetingstart',
  ExportMeetingEndDate: 'feedback.meetingend',
  ExportMeetingLocation: 'feedback.meetinglocation',
  ExportMeetingPersons: 'feedback.meetingpersons',
};

/**
 * Replaces the end of each text key by its translation and keeps the column as key: Timeslots gets
 * the text of partnerwrk.meetings.timeslots.
 */
const labelsOf = (columns: Record<string, string>, { translate }: I18nResource) =>
  Object.fromEntries(
    Object.entries(columns).map(([column, name]) => [column, translate(`partnerwrk.meetings.${name}`)]),
  );

/**
 * The newest meetings come first. The labels from personColumnLabels are spread last, so they win
 * over an entry of meetingColumns with the same column name.
 */
export const downloadMeetings = (rm: RequestManagers, exhibitorId: string, texts: I18nResource) =>
  partnerApi.exportMeetings(
    rm,
    exhibitorId,
    datedFileName('partnerwrk.meetings.downloadfilename', texts),
    { order: [{ by: 'MeetingCreationDate', desc: true }] },
    {
      ...labelsOf(meetingColumns, texts),
      ...personColumnLabels(
        (name) => texts.translate(`partnerwrk.meetings.export.column.person${name}`),
        'MeetingPersons.Person',
      ),
    },
  );

/**
 * Sorted by the latest update, and without the additional person columns that the export of
 * meetings has.
 */
export const downloadFeedbacks = (rm: RequestManagers, exhibitorId: string, texts: I18nResource) =>
  partnerApi.exportMeetingFeedbacks(
    rm,
    exhibitorId,
    datedFileName('partnerwrk.meetings.feedback.downloadfilename', texts),
    { order: [{ by: 'LastUpdate', desc: true }] },
    labelsOf(feedbackColumns, texts),
  );
