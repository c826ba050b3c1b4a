/*
 * Finds times for a meeting and answers the meeting requests and invitations that arrive in a
 * discussion. An answer identifies its message by thread id and message id, so the server can tie
 * it to the discussion. Requests carry a `requestedMeetingId`, which may be missing, while
 * invitations refer to a `meetingId` that must be given.
 */
import { withShape } from '#app/data/requests/declaredShapes.ts';
import { timeslot } from '#app/data/requests/recordShapes.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { get, path, postRecord } from './endpoints.ts';

/**
 * `All` is zero, which `availableDates` treats as no filter and leaves out of the URL.
 */
export const GatheringTypes = { All: 0, Session: 1, Meeting: 2 } as const;

/** A time at which a meeting can take place. */
export interface AvailableTimeslot extends OpenRecord {
  startDate: string;
  endDate: string;
  /**
   * Can be absent, which is not the same as an empty list.
   */
  availablePersonIds?: string[];
}

type OptionalString = string | null | undefined;

/** The slot that the user chose for a meeting requested in a discussion message. */
export interface RequestAcceptance {
  threadId: string;
  /**
   * Sent to the server as `threadMessageId`.
   */
  messageId: string;
  requestedMeetingId?: OptionalString;
  startDate: string;
  endDate: string;
  text?: OptionalString;
  timeSlotNotAvailableText?: OptionalString;
  location?: OptionalString;
  meetingKind?: OptionalString;
  exhibitorAccountId?: OptionalString;
}

/** Endpoints to accept or decline meeting requests and invitations received in a discussion. */
export const timeslotApi = {
  availableDates: (
    rm: RequestManagers,
    threadId?: OptionalString,
    capacity?: number | null,
    gatheringType?: number | null,
    date?: OptionalString,
  ) => {
    // Drops every falsy value, not just null. The thread `t1` with capacity 4 and gathering type 0
    // gives `threadId=t1&capacity=4`.
    const filters = Object.entries({ threadId, capacity, gatheringType, date })
      .flatMap(([name, value]) => (value ? [path`${name}=${value}`] : []))
      .join('&');
    // With no filters left, `filters &&` yields the empty string, so the URL gets no stray
    // question mark.
    return get<AvailableTimeslot[]>(rm, `timeslot/front/availableDates${filters && `?${filters}`}`).then(
      withShape(timeslot),
    );
  },

  // Copies the fields one by one, so extra properties on `acceptance` are not sent, and a new
  // field of the interface has to be added here too. The gathering type is fixed to `Meeting`.
  acceptMeetingRequest: (rm: RequestManagers, acceptance: RequestAcceptance) =>
    postRecord<unknown>(rm, 'timeslot/front/acceptrequestmeeting', {
      threadId: acceptance.threadId,
      threadMessageId: acceptance.messageId,
      requestedMeetingId: acceptance.requestedMeetingId,
      gatheringType: GatheringTypes.Meeting,
      startDate: acceptance.startDate,
      endDate: acceptance.endDate,
      text: acceptance.text,
      timeSlotNotAvailableText: acceptance.timeSlotNotAvailableText,
      location: acceptance.location,
      meetingKind: acceptance.meetingKind,
      exhibitorAccountId: acceptance.exhibitorAccountId,
    }),

  // `requestedMeetingId` comes before the thread here, unlike in the invitation calls below. It
  // accepts any string, so arguments in the wrong order still compile.
  declineMeetingRequest: (
    rm: RequestManagers,
    requestedMeetingId: OptionalString,
    threadId: string,
    threadMessageId: string,
    text: OptionalString,
  ) =>
    postRecord<unknown>(rm, 'timeslot/front/declinerequestmeeting', {
      requestedMeetingId,
      threadId,
      threadMessageId,
      text,
    }),

  // The meeting already exists, so its id is sent instead of the start and end dates that
  // accepting a request needs.
  acceptMeetingInvitation: (
    rm: RequestManagers,
    threadId: string,
    threadMessageId: string,
    text: OptionalString,
    meetingId: string,
    exhibitorAccountId: OptionalString,
  ) =>
    postRecord<unknown>(rm, 'timeslot/front/acceptmeetinginvitation', {
      threadId,
      threadMessageId,
      gatheringType: GatheringTypes.Meeting,
      text,
      meetingId,
      exhibitorAccountId,
    }),

  // Takes its arguments in the same order as `acceptMeetingInvitation`, but sends neither a
  // gathering type nor an exhibitor account.
  declineMeetingInvitation: (
    rm: RequestManagers,
    threadId: string,
    threadMessageId: string,
    text: OptionalString,
    meetingId: string,
  ) =>
    postRecord<unknown>(rm, 'timeslot/front/declinemeetinginvitation', {
      threadId,
      threadMessageId,
      text,
      meetingId,
    }),
};
