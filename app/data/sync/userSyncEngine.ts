import type { ContextLogger } from '#app/helpers/logging.ts';
import type { Collection, UserRepository } from '#app/types/database.ts';
import type { EventConfiguration } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { processCall } from './syncEngine.ts';

/** The sync of one collection of a person's data; resolves with whether it brought anything. */
export type UserCollectionSync = (
  rm: RequestManagers,
  logger: ContextLogger,
  configuration: EventConfiguration | undefined,
  repository: UserRepository,
  force: boolean,
) => Promise<boolean>;

/** One call whose answer `store` brings into the database, telling whether anything changed. */
export function syncByCall<Answer>(
  key: string,
  ask: (rm: RequestManagers, repository: UserRepository, since?: Date) => Promise<Answer | null | undefined>,
  store: (answer: Answer, repository: UserRepository, since?: Date) => boolean | Promise<boolean>,
): UserCollectionSync {
  return async (rm, logger, _configuration, repository, force) => {
    let hasChanged = false;
    await processCall(
      logger,
      repository,
      force,
      key,
      (since) => ask(rm, repository, since),
      async (answer, since) => {
        hasChanged = await store(answer, repository, since);
      },
    );
    return hasChanged;
  };
}

/** For lists that the server always gives whole. Tells whether anything differs. */
export function replaceAll<T>(collection: Collection<T>, records: readonly T[]): boolean {
  const before = JSON.stringify(collection.data);
  collection.clear();
  for (const record of records) collection.replace(record);
  return JSON.stringify(collection.data) !== before;
}
