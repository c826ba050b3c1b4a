/*
 * Reads discussion threads and their messages and sends new messages on the event API. Threads and
 * messages that are read pass through their declared shapes, while sending reduces the answer to
 * an id.
 */
import { date, listOf, recordOf, withShape } from '#app/data/requests/declaredShapes.ts';
import { message } from '#app/data/requests/messageShape.ts';
import { person } from '#app/data/requests/recordShapes.ts';
import type { DiscussionMessage, DiscussionThread } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { changedSince, get, path, postRecord } from './endpoints.ts';

/**
 * `participants` is a list, so the person shape is wrapped to apply to its elements.
 */
const thread = recordOf([listOf(person), 'participants'], [date, 'creationDate']);

export const discussionThreadApi = {
  // `changedSince` returns a finished query string. It goes into a plain template, because the
  // `path` tag would encode its question mark and make it part of the path.
  me: (rm: RequestManagers, fromDate?: Date | null) =>
    get<NonNullable<DiscussionThread['thread']>[] | null>(
      rm,
      `discussionthread/front/me${changedSince(fromDate)}`,
    ).then(withShape(thread)),

  recentmessages: (rm: RequestManagers, fromDate?: Date | null) =>
    get<DiscussionMessage[] | null>(rm, `discussionthread/front/messages${changedSince(fromDate)}`).then(
      withShape(message),
    ),

  // Takes no date, unlike `recentmessages`, so it cannot be limited to recent changes. The thread
  // id is encoded as a single path segment.
  threadmessages: (rm: RequestManagers, threadId: string) =>
    get<DiscussionMessage[]>(rm, path`discussionthread/front/messages/${threadId}`).then(withShape(message)),

  /** Resolves with the new message's id. The platform returns that alone, or the whole message. */
  sendmessage: (
    rm: RequestManagers,
    threadId: string,
    text: string,
    messageDate: Date | string,
    extendedFields?: string | null,
  ) =>
    postRecord<string | DiscussionMessage | null>(rm, path`discussionthread/front/send/${threadId}`, {
      discussionThreadId: threadId,
      text,
      messageDate,
      extendedFields,
    }).then((sent) => (typeof sent === 'string' ? sent : sent?.id)),
};
