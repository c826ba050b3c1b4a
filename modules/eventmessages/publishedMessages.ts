import { eventMessageApi } from '#app/data/endpoints/eventMessageApi.ts';
import type { FrontQuery } from '#app/data/requests/frontDataSource.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { EventMessage } from '#app/types/records.ts';
import type { EventState } from '#app/types/state.ts';

/** The server also returns messages that wait for moderation or were refused. The app never shows those. */

/** The expression and order of a query, as organisers configure them. */
export type MessageOptions = Omit<FrontQuery, 'page'>;

/** The first `size` messages on the server, with their authors. Filter them with `mayBeShown`. */
export async function queryMessages(
  { requestManagers }: Pick<EventState, 'requestManagers'>,
  size: number,
  options: MessageOptions | null | undefined,
): Promise<EventMessage[]> {
  if (!requestManagers) throw new Error('no current event to query');
  const query = { ...options, page: { index: 0, size, returnTotalCount: false } };
  return eventMessageApi.eventmessagesDataSource(requestManagers).query(query, ['person']);
}

/** For a query's response: a record without a status is not moderated. */
export const mayBeShown = ({ status }: EventMessage): boolean => !status || status === 'Published';

/** The published messages of the local database, as a new list. */
export const getHomeEventMessages = (eventDb: EventRepository | null | undefined): EventMessage[] =>
  eventDb?.eventmessage.data.filter(({ status }) => status === 'Published') ?? [];
