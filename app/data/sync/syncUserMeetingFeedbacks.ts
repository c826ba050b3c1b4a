/*
 * Fetches meeting feedback and the forms for it, once for the user and once for each exhibitor
 * account. Feedback goes to the user's database, while the forms go to the event's database, which
 * is saved once at the end if a form has changed. Unsent feedback is replayed on each response
 * before it is stored.
 */
import { feedbackSource } from '#app/data/endpoints/meetingApi.ts';
import type { AppQueueMessage } from '#app/data/queue/queueMessages.ts';
import { withUnsentActions } from '#app/data/queue/unsentActions.ts';
import { storeFeedback } from '#app/data/storage/storeFeedback.ts';
import { storeFieldTemplate } from '#app/data/storage/storeFieldTemplate.ts';
import type { ContextLogger } from '#app/helpers/logging.ts';
import { mergeOver } from '#app/helpers/records/mergeChanges.ts';
import type { EventRepository, UserRepository } from '#app/types/database.ts';
import type { MeetingFeedbackRecord, UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { processEntities } from './syncEngine.ts';

function replayFeedback(
  feedbacks: MeetingFeedbackRecord[],
  { type, payload }: AppQueueMessage,
): MeetingFeedbackRecord[] {
  if (type !== 'sendmeetingfeedback') return feedbacks;
  const { feedback, earlier } = payload;
  // Only feedback that the response contains is changed; unsent feedback for another meeting
  // person adds nothing here. The id of the response is put back last, since the merge may bring
  // in the id of the queued copy.
  return feedbacks.map((existing) =>
    existing.meetingPersonId === feedback.meetingPersonId
      ? { ...mergeOver(earlier, feedback, existing), id: existing.id }
      : existing,
  );
}

/** Syncs the user's own feedback or, given an exhibitor, the feedback on that exhibitor's meetings. */
export function syncUserMeetingFeedbacksFor(
  rm: RequestManagers,
  exhibitorId: string | null,
  logger: ContextLogger,
  repository: UserRepository,
): Promise<void> {
  const request = (since?: Date) => {
    // Without a date the value is undefined, but then the condition is left out below and all
    // feedback is asked for.
    const changed = { name: 'lastUpdate', val: since?.toISOString(), op: 'gt' } as const;
    return feedbackSource(rm, exhibitorId).query({
      page: { index: 0, size: 1000, returnTotalCount: false },
      expression: { and: since ? [{ and: [changed] }] : [] },
    });
  };
  // One sync date per exhibitor, so that older feedback is not skipped after a failure or for a new account.
  const key = exhibitorId ? `meetingfeedbacks-${exhibitorId}` : 'meetingfeedbacks';
  const fetch = (since?: Date) => withUnsentActions(repository.eventId, () => request(since), replayFeedback);
  return processEntities(logger, repository, false, key, fetch, (feedbacks) => {
    for (const feedback of feedbacks) storeFeedback(repository.meetingfeedbacks, feedback);
  });
}

/** Syncs meeting feedback and its form templates. */
export async function syncUserMeetingFeedbacks(
  rm: RequestManagers,
  logger: ContextLogger,
  eventRepository: EventRepository,
  userDetail: UserDetail | undefined,
  repository: UserRepository,
): Promise<void> {
  const exhibitorIds = (userDetail?.exhibitorAccounts ?? []).map(({ exhibitorId }) => exhibitorId);
  // The null stands for the user's own feedback, so one pass runs even for a user without
  // exhibitor accounts.
  const changes = await Promise.all(
    [null, ...exhibitorIds].map(async (exhibitorId) => {
      // Both requests run side by side. If either fails, the form is not stored and the whole sync
      // rejects.
      const [template] = await Promise.all([
        feedbackSource(rm, exhibitorId).entitytemplate(true),
        syncUserMeetingFeedbacksFor(rm, exhibitorId, logger, repository),
      ]);
      const entityName = exhibitorId ? `MeetingFeedback-${exhibitorId}` : 'MeetingFeedback';
      return storeFieldTemplate(eventRepository, entityName, template);
    }),
  );
  if (changes.includes(true)) await eventRepository.save();
}
