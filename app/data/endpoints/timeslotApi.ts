import type { OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { get, path, postRecord } from './endpoints.ts';

export const GatheringTypes = { All: 0, Session: 1, Meeting: 2 } as const;

/** A time at which a meeting can take place. */
export interface OfferedTimeslot extends OpenRecord {
  startDate: string;
  endDate: string;
  availablePersonIds?: string[];
}

type Text = string | null | undefined;

/** The slot that a person chose for the meeting which a message of a discussion asks for. */
export interface RequestAcceptance {
  threadId: string;
  messageId: string;
  requestedMeetingId?: Text;
  startDate: string;
  endDate: string;
  text?: Text;
  timeSlotNotAvailableText?: Text;
  location?: Text;
  meetingKind?: Text;
  exhibitorAccountId?: Text;
}

/** Answers to meeting requests and invitations that came in a discussion. */
export const timeslotApi = {
  availableDates: (
    rm: RequestManagers,
    threadId?: Text,
    capacity?: number | null,
    gatheringType?: number | null,
    date?: Text,
  ) => {
    const filters = Object.entries({ threadId, capacity, gatheringType, date })
      .flatMap(([name, value]) => (value ? [path`${name}=${value}`] : []))
      .join('&');
    return get<OfferedTimeslot[]>(rm, `timeslot/front/availableDates${filters && `?${filters}`}`);
  },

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

  declineMeetingRequest: (
    rm: RequestManagers,
    requestedMeetingId: Text,
    threadId: string,
    threadMessageId: string,
    text: Text,
  ) =>
    postRecord<unknown>(rm, 'timeslot/front/declinerequestmeeting', {
      requestedMeetingId,
      threadId,
      threadMessageId,
      text,
    }),

  acceptMeetingInvitation: (
    rm: RequestManagers,
    threadId: string,
    threadMessageId: string,
    text: Text,
    meetingId: string,
    exhibitorAccountId: Text,
  ) =>
    postRecord<unknown>(rm, 'timeslot/front/acceptmeetinginvitation', {
      threadId,
      threadMessageId,
      gatheringType: GatheringTypes.Meeting,
      text,
      meetingId,
      exhibitorAccountId,
    }),

  declineMeetingInvitation: (
    rm: RequestManagers,
    threadId: string,
    threadMessageId: string,
    text: Text,
    meetingId: string,
  ) =>
    postRecord<unknown>(rm, 'timeslot/front/declinemeetinginvitation', {
      threadId,
      threadMessageId,
      text,
      meetingId,
    }),
};
