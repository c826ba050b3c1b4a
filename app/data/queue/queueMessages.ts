import type { NotificationPreferences } from '#app/data/endpoints/personApi.ts';
import type { RequestAcceptance } from '#app/data/endpoints/timeslotApi.ts';
import type { AnswersChange, LeadFormChange } from '#app/helpers/records/leadForm.ts';
import type { TextSeparators } from '#app/helpers/records/mergeTexts.ts';
import type {
  ContactRequestStatus,
  DateText,
  MeetingFeedbackRecord,
  MeetingStatus,
  NetworkingPreferences,
  OpenRecord,
} from '#app/types/records.ts';
import type { Label } from '#app/types/texts.ts';
import type { SettingsChange } from './settingsChange.ts';

/**
 * The messages of the action queue. They are persisted and may be read by a later version of the app, so type
 * and field names must not change.
 */

interface InEvent {
  eventId: string;
}

/**
 * What held before a decision, or null if nothing had been decided. Absent in the messages of earlier versions, which
 * are sent whatever holds by now.
 */
interface Decided<Value> {
  earlier?: Value | null;
}

interface ContactAnswer extends InEvent, Decided<ContactRequestStatus> {
  senderUserId: string;
}

/** The user's answer to a meeting request or invitation in a discussion. */
interface MeetingAnswer extends InEvent, Decided<MeetingStatus> {
  userId: string;
  threadId: string;
  messageId: string;
}

interface RequestAccepted extends MeetingAnswer, RequestAcceptance {
  capacity?: number | null;
}

interface Favorite extends InEvent {
  entityId: string;
  entityKind: string;
}

interface ExhibitorLead extends InEvent {
  /** Null for the user's own scans. */
  exhibitorId: string | null;
  data?: OpenRecord | null;
  scanDate: DateText;
}

export interface QueuePayloads {
  addcontactrequest: InEvent & { tempId: string; targetPersonId: string; message: string; date: DateText };
  acceptcontactrequest: ContactAnswer;
  declinecontactrequest: ContactAnswer;

  registertosession: InEvent & { sessionId: string };
  unregistertosession: InEvent & { sessionId: string };

  addtofavoriteexhibitor: InEvent & { exhibitorId: string };
  removeexhibitorfromfavorites: InEvent & { exhibitorId: string };
  addtofavorites: Favorite;
  removefromfavorites: Favorite;

  senddiscussionthreadmessage: InEvent & {
    tempId: string;
    userId: string;
    threadId: string;
    text: string;
    date: DateText;
    fields?: string | null;
  };
  addmeetingrequest: null;
  acceptmeetingrequest: RequestAccepted;
  declinemeetingrequest: MeetingAnswer & { requestedMeetingId?: string | null; text?: string | null };
  acceptmeetinginvitation: MeetingAnswer & {
    text?: string | null;
    meetingId: string;
    exhibitorAccountId?: string | null;
  };
  declinemeetinginvitation: MeetingAnswer & { meetingId: string; text?: string | null };
  'meeting-acceptmeetingrequest': RequestAccepted;
  'meeting-declinemeetingrequest': MeetingAnswer & { requestedMeetingId: string; reason?: string | null };
  sendmeetingfeedback: InEvent & {
    userId: string;
    feedback: MeetingFeedbackRecord;
    earlier?: MeetingFeedbackRecord | undefined;
    texts?: TextSeparators;
  };

  sendEventMessage: InEvent & {
    message: string | null;
    picture?: unknown;
    replyToId?: string | null;
    additionalProperties?: OpenRecord | null;
  };
  sendSessionMessage: InEvent & {
    sessionId: string;
    date: DateText;
    message: string;
    replyToId?: string | null;
  };
  surveyanswer: InEvent & {
    personId: string | null;
    surveyId: string;
    relatedTo?: string | null;
    relatedToKind?: string | null;
    answer: OpenRecord;
    earlier?: OpenRecord | undefined;
    /** What this device had sent before: on the platform, it is no change by others. */
    sent?: OpenRecord | undefined;
    texts?: TextSeparators;
    questions?: string[] | undefined;
    answerDate: DateText;
  };

  exhibitorscan: ExhibitorLead & { badgeId: string };
  updatescanmetadata: ExhibitorLead &
    AnswersChange & {
      scanId: string;
      texts?: TextSeparators;
      /** The keys of all questions: the platform may keep only the answers that it is sent. */
      questions?: string[];
    };
  sendexhibitorscantemplate: { eventid: string; exhibitorid: string } & LeadFormChange;

  dismissnotification: InEvent & { notificationId: string };
  allownetworking: InEvent & Decided<boolean> & { allowNetworking: boolean };
  networkingpreferences: InEvent & SettingsChange<NetworkingPreferences>;
  notificationspreferences: InEvent & SettingsChange<NotificationPreferences>;
  userprofileinfos: InEvent & { personInfos: OpenRecord; earlier?: OpenRecord };
  registerdevice: InEvent & {
    deviceId: string;
    deviceType: string;
    notificationChannel: string;
    notificationChannelDate: DateText;
  };
  removefromrecommandations: InEvent & { targetUserId: string };
}

/** A message of any type. */
export interface ActionQueueMessage {
  type: string;
  payload: unknown;
  /** Messages with the same correlation id reach the server in order. */
  correlationid?: string | undefined;
  /** The correlation id of earlier messages without which the server would refuse this one. */
  after?: string | undefined;
  /** The number of failed attempts; `lastTry` is the time of the latest. */
  retry?: number;
  lastTry?: Date;
  /** The platform has refused the message, and the user has been told. It may accept a later try. */
  isRefused?: boolean | undefined;
  /** Which visitor has made it; absent in the messages of a signed-in user. */
  visit?: string | undefined;
  /** Names what the action was about, such as a session or a person, in case it is refused hours later. */
  about?: Label | undefined;
}

/** A message that has entered the queue. */
export interface QueuedMessage extends ActionQueueMessage {
  id: string;
  /** The time of the action in milliseconds, which orders the messages of all tabs. */
  queuedAt: number;
}

export type QueueMessageType = keyof QueuePayloads;

/** A message whose payload is typed by its `type`. */
export type AppQueueMessage<T extends QueueMessageType = QueueMessageType> = {
  [K in T]: ActionQueueMessage & { type: K; payload: QueuePayloads[K] };
}[T];

export function eventIdOf(payload: unknown): string | undefined {
  const { eventId, eventid } = (payload ?? {}) as { eventId?: string; eventid?: string };
  return eventId ?? eventid;
}

/** The platform has refused a message for the first time, or has accepted it after a refusal. */
export interface Verdict {
  message: QueuedMessage;
  /** With what it was refused; undefined if it was accepted after all. */
  error?: unknown;
}

/** What handlers request for the end of the run. */
export interface QueueRunFlags {
  verdicts?: Verdict[];
  refreshUserData?: boolean;
  syncEvent?: boolean;
  syncUser?: boolean;
  syncUserRecommandations?: boolean;
  syncLeads?: boolean;
  syncMeetings?: boolean;
  syncEventMessages?: boolean;
}
