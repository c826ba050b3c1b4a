import { meetingApi } from '#app/data/endpoints/meetingApi.ts';
import { syncEntity, withoutTimezone } from './syncEngine.ts';
import type { UserCollectionSync } from './userSyncEngine.ts';

export const syncUserMeeting: UserCollectionSync = (rm, logger, _configuration, repository, force) => {
  const fetch = (since?: Date) => meetingApi.me(rm, withoutTimezone(since));
  return syncEntity(logger, repository, force, fetch, 'meetings');
};
