import type { Collection } from '#app/types/database.ts';
import type { MeetingFeedbackRecord } from '#app/types/records.ts';

/** A participation has one feedback, under the device's own id until the server has given it another. */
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
