import type { getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { OwnSession } from './InlineSessionItem.tsx';

type SessionSource = Pick<ReturnType<typeof getFrontDataSource<OwnSession>>, 'query'>;

/**
 * Reads a listed session again before it is saved. The server takes whole records, and the session's other speakers,
 * its exhibitors and the organisers may have changed other fields since the list was loaded.
 */
export async function latestSession(
  source: SessionSource,
  listed: OwnSession,
  expansions?: readonly string[],
): Promise<OwnSession> {
  const filter = { expression: { name: 'id', op: 'eq', val: listed.id } };
  const sessions = await source.query(filter, expansions);
  return sessions?.find(({ id }) => sameId(id, listed.id)) ?? listed;
}
