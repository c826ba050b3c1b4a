import type { ContextLogger } from '#app/helpers/logging.ts';
import type { Collection, UserRepository } from '#app/types/database.ts';
import type { EventConfiguration } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { processCall } from './syncEngine.ts';

/** Syncs one collection of a user's data. Resolves with whether anything changed. */
export type UserCollectionSync = (
  rm: RequestManagers,
  logger: ContextLogger,
  configuration: EventConfiguration | undefined,
  repository: UserRepository,
  force: boolean,
) => Promise<boolean>;

/** Creates a sync from one request. `store` saves the response and returns whether anything changed. */
export function singleRequestSync<Result>(
  key: string,
  request: (
    rm: RequestManagers,
    repository: UserRepository,
    since?: Date,
  ) => Promise<Result | null | undefined>,
  store: (response: Result, repository: UserRepository, lastSync?: Date) => boolean | Promise<boolean>,
): UserCollectionSync {
  return async (rm, logger, _configuration, repository, force) => {
    let hasChanged = false;
    await processCall(
      logger,
      repository,
      force,
      key,
      (since) => request(rm, repository, since),
      async (response, lastSync) => {
        hasChanged = await store(response, repository, lastSync);
        return hasChanged;
      },
    );
    return hasChanged;
  };
}

/** For lists that the server always returns in full. Returns whether anything changed. */
export function replaceAll<T>(collection: Collection<T>, records: readonly T[]): boolean {
  const before = JSON.stringify(collection.data);
  collection.clear();
  for (const record of records) collection.replace(record);
  return JSON.stringify(collection.data) !== before;
}
