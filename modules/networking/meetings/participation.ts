import { guid } from '#app/helpers/utils.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { Meeting, MeetingFeedbackRecord, MeetingPerson, UserDetail } from '#app/types/records.ts';

export const personIdOf = ({ person, personId }: MeetingPerson): string => person?.id ?? personId;

export const participationOf = (meeting: Meeting, userId: string | undefined): MeetingPerson | undefined =>
  meeting.meetingPersons?.find((participant) => personIdOf(participant) === userId);

/**
 * The feedback to edit for a participation, and the name of its field template. An exhibitor has its own
 * template, which applies as long as the user holds the account.
 */
export function feedbackOf(
  me: MeetingPerson,
  user: UserDetail,
  { meetingfeedbacks }: UserRepository,
): { record: MeetingFeedbackRecord; templateName: string } {
  const id = guid();
  const record = meetingfeedbacks.findOne({ meetingPersonId: me.id }) ?? {
    id,
    tempId: id,
    meetingPersonId: me.id,
    personId: user.id,
  };
  const account = user.exhibitorAccounts?.find((candidate) => candidate.id === me.exhibitorAccountId);
  if (!account) return { record: { ...record }, templateName: 'MeetingFeedback' };
  return {
    record: { ...record, exhibitorAccountId: account.id, exhibitorId: account.exhibitorId },
    templateName: `MeetingFeedback-${account.exhibitorId}`,
  };
}
