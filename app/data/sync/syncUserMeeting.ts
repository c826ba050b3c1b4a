/*
 * Fetches the user's meetings, replays the unsent actions on the response, so that it does not
 * undo them, and leaves the comparison with the `meetings` collection to `syncEntity`.
 */
import { meetingApi } from '#app/data/endpoints/meetingApi.ts';
import { replayOnMeetings } from '#app/data/queue/actions/meetingAnswers.ts';
import { withUnsentActions } from '#app/data/queue/unsentActions.ts';
import { syncEntity, withoutTimezone } from './syncEngine.ts';
import type { UserCollectionSync } from './userSyncEngine.ts';

export const syncUserMeeting: UserCollectionSync = (rm, logger, _configuration, repository, force) => {
  const fetch = (since?: Date) =>
    withUnsentActions(repository.eventId, () => meetingApi.me(rm, withoutTimezone(since)), replayOnMeetings);
  return syncEntity(logger, repository, force, fetch, 'meetings');
};
