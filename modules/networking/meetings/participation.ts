import {
  dataChanged,
  lightSyncCurrentUser,
  syncCurrentUserMeetings,
} from '#app/core/user/currentUserSync.ts';
import { readAgain } from '#app/core/user/readAgain.ts';
import { meetingApi } from '#app/data/endpoints/meetingApi.ts';
import { requireRequestManagers, requireUser } from '#app/data/queue/queueAction.ts';
import { unlessDone } from '#app/helpers/async/unlessDone.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { isPerson } from '#app/helpers/records/participants.ts';
import { guid } from '#app/helpers/utils.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { Meeting, MeetingFeedbackRecord, MeetingPerson, UserDetail } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';

export const participationOf = (meeting: Meeting, userId: string | undefined): MeetingPerson | undefined =>
  meeting.meetingPersons?.find((participant) => isPerson(participant, userId));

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
  const account = user.exhibitorAccounts?.find((candidate) => sameId(candidate.id, me.exhibitorAccountId));
  if (!account) return { record: { ...record }, templateName: 'MeetingFeedback' };
  return {
    record: { ...record, exhibitorAccountId: account.id, exhibitorId: account.exhibitorId },
    templateName: `MeetingFeedback-${account.exhibitorId}`,
  };
}

/** Asks the platform what has become of the user's participation in a meeting. */
const holds =
  (meetingId: string, isDone: (me: MeetingPerson) => boolean): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const { detail, data } = requireUser(getState);
    await dispatch(readAgain('syncUserMeeting'));
    const meeting = data.meetings.findOne({ id: meetingId });
    const me = meeting && participationOf(meeting, detail.id);
    return me !== undefined && isDone(me);
  };

/** Not queued: the other participants must know at once, so this rejects without a connection. */
export const cancelParticipation =
  (meetingId: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { detail, data } = requireUser(getState);
    await unlessDone(
      () => meetingApi.cancelMeetingParticipation(requireRequestManagers(getState), meetingId),
      () => dispatch(holds(meetingId, ({ status }) => status === 'Canceled')),
    );
    const meeting = data.meetings.findOne({ id: meetingId });
    if (meeting) {
      const meetingPersons = meeting.meetingPersons?.map(
        (participant): MeetingPerson =>
          isPerson(participant, detail.id) ? { ...participant, status: 'Canceled' } : participant,
      );
      data.meetings.upsert({ id: meetingId, meetingPersons });
      dispatch(dataChanged());
      // The server has cancelled the meeting whether or not this succeeds; `saveDatabase` logs a failure.
      await data.save().catch(() => {});
    }
    dispatch(lightSyncCurrentUser());
  };

export const setExhibitorAccount =
  (meetingId: string, meetingPersonId: string, exhibitorAccountId: string | null): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const managers = requireRequestManagers(getState);
    await unlessDone(
      () => meetingApi.updateMeetingExhibitorAccount(managers, meetingPersonId, exhibitorAccountId),
      () => dispatch(holds(meetingId, (me) => (me.exhibitorAccountId ?? null) === exhibitorAccountId)),
    );
    dispatch(syncCurrentUserMeetings());
  };
