import type { MeetingKind, MeetingTimeslot } from '../../shared/extendedFields.ts';

export interface MeetingRequestResult {
  /** Null for a personal meeting. */
  exhibitorAccountId: string | null;
  message: string;
  /** The number of participants. */
  capacity: number;
  /** In the order in which they were picked. */
  timeslots: MeetingTimeslot[];
  location: string;
  meetingKind: MeetingKind;
}

export type MeetingPrefill = Partial<
  Pick<MeetingRequestResult, 'meetingKind' | 'message' | 'location' | 'capacity'>
>;

/** The form's values. The kind is null until the user has chosen one. */
export type RequestDraft = Omit<MeetingRequestResult, 'meetingKind'> & { meetingKind: MeetingKind | null };

export interface RequestPartProps {
  draft: RequestDraft;
  onChange(change: Partial<RequestDraft>): void;
}
