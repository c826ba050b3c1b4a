/*
 * Covers the meetings of the signed-in user: listing them, answering requests, leaving a meeting
 * and giving feedback. Accepting and declining exist in two forms, one through `postRecord` with
 * fixed fields and one, with the V3 suffix, through `postToFrontApi`. Feedback is read through
 * data sources and written with posts, and in both directions the exhibitor's variant puts the
 * exhibitor's id in the path.
 */
import { withShape } from '#app/data/requests/declaredShapes.ts';
import { type FrontDataSourceOptions, getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import { meeting } from '#app/data/requests/meetingShape.ts';
import type { Meeting, MeetingFeedbackRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { get, path, postRecord, postToFrontApi } from './endpoints.ts';

export const meetingApi = {
  me: (rm: RequestManagers, fromDate?: Date | string | null) => {
    // A `Date` becomes UTC text, and an invalid one throws here, before there is a promise to
    // reject. A string goes into the URL as it is, so it must already be fit for a query.
    const since = fromDate instanceof Date ? fromDate.toISOString() : fromDate;
    // Null, undefined and an empty string leave the parameter out altogether.
    return get<Meeting[] | null>(rm, `meeting/me${since ? `?fromDate=${since}` : ''}`).then(
      withShape(meeting),
    );
  },

  cancelMeetingParticipation: (rm: RequestManagers, meetingId: string) =>
    rm.apiv2.deleteEventJson<unknown>(path`meeting/${meetingId}`),

  // A null account is still sent as a field of the body, so it differs from leaving the account
  // out.
  updateMeetingExhibitorAccount: (
    rm: RequestManagers,
    meetingPersonId: string,
    exhibitorAccountId: string | null,
  ) =>
    postRecord<unknown>(rm, path`meeting/front/updatemeetingperson/${meetingPersonId}`, {
      exhibitorAccountId,
    }),

  meetingFeedbacksDataSource: (rm: RequestManagers, options?: FrontDataSourceOptions) =>
    getFrontDataSource<MeetingFeedbackRecord>(rm.apiv2, 'meetingfeedback', options),

  exhibitorMeetingFeedbacks: (rm: RequestManagers, exhibitorId: string, options?: FrontDataSourceOptions) =>
    getFrontDataSource<MeetingFeedbackRecord>(rm.apiv2, path`meetingfeedback/${exhibitorId}`, options),

  sendMeetingFeedback: (rm: RequestManagers, meetingPersonId: string, feedback: MeetingFeedbackRecord) =>
    postRecord<MeetingFeedbackRecord>(
      rm,
      path`meetingfeedback/front/setfeedback/${meetingPersonId}`,
      feedback,
    ),

  // The two ids are both strings, so the compiler does not notice when they are swapped: the
  // exhibitor comes first, then the meeting person.
  sendExhibitorMeetingFeedback: (
    rm: RequestManagers,
    exhibitorId: string,
    meetingPersonId: string,
    feedback: MeetingFeedbackRecord,
  ) =>
    postRecord<MeetingFeedbackRecord>(
      rm,
      path`meetingfeedback/${exhibitorId}/front/setfeedback/${meetingPersonId}`,
      feedback,
    ),

  // The arguments are positional and many share a type, so a swapped pair such as `text` and
  // `timeSlotNotAvailableText` still compiles. The body names them, in another order.
  acceptMeetingRequest: (
    rm: RequestManagers,
    meetingId: string,
    text: string | null,
    timeSlotNotAvailableText: string | null,
    startDate: string,
    endDate: string,
    location: string | null,
    exhibitorAccountId: string | null,
  ) =>
    postRecord<unknown>(rm, path`meeting/front/accept/${meetingId}`, {
      startDate,
      endDate,
      text,
      timeSlotNotAvailableText,
      location,
      exhibitorAccountId,
    }),

  // An empty text counts as none and sends `{}`, whereas the V3 variant sends its `reason` even
  // when it is null.
  declineMeetingRequest: (rm: RequestManagers, meetingId: string, text?: string | null) =>
    postRecord<unknown>(rm, path`meeting/front/decline/${meetingId}`, text ? { text } : {}),

  acceptMeetingRequestV3: (rm: RequestManagers, meetingId: string, accept: object) =>
    postToFrontApi<unknown>(rm, path`meeting/${meetingId}/accept`, accept),

  declineMeetingRequestV3: (rm: RequestManagers, meetingId: string, reason: string | null) =>
    postToFrontApi<unknown>(rm, path`meeting/${meetingId}/decline`, { reason }),
};

/** The feedback on an exhibitor's meetings or, without one, the user's own. */
export const feedbackSource = (rm: RequestManagers, exhibitorId: string | null | undefined) =>
  exhibitorId
    ? meetingApi.exhibitorMeetingFeedbacks(rm, exhibitorId)
    : meetingApi.meetingFeedbacksDataSource(rm);
