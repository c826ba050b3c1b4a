import type { Collection } from '#app/types/database.ts';
import type { MeetingFeedbackRecord } from '#app/types/records.ts';

/** Keeps one feedback per meeting participant. It has a temporary local id until the server assigns one. */
export function storeFeedback(
  feedbacks: Collection<MeetingFeedbackRecord>,
  feedback: MeetingFeedbackRecord,
): void {
  const { id, meetingPersonId } = feedback;
  const isSuperseded = (stored: MeetingFeedbackRecord) =>
    stored.id !== id && stored.meetingPersonId === meetingPersonId;
  if (meetingPersonId) feedbacks.removeWhere(isSuperseded);
  feedbacks.replace(feedback);
}
