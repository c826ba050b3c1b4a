/*
 * Reads and posts event messages. Both the data source and the reply to a post use the same
 * `message` shape, so a new message can be handled like a loaded one.
 */
import { withShape } from '#app/data/requests/declaredShapes.ts';
import { type FrontDataSourceOptions, getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import { message } from '#app/data/requests/messageShape.ts';
import type { EventMessage, OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { longRequest, postRecord } from './endpoints.ts';

export const eventMessageApi = {
  // `record` comes after the spread, so a shape in the caller's options is overridden.
  eventmessagesDataSource: (rm: RequestManagers, options?: FrontDataSourceOptions) =>
    getFrontDataSource<EventMessage>(rm.apiv2, 'eventmessage', { ...options, record: message }),

  // `additionalProperties` is spread last and replaces `text`, `replyToId` or `picture` if it has
  // the same key. Null adds nothing. A picture switches the post to `longRequest`.
  addEventMessageLite: (
    rm: RequestManagers,
    text: string | null,
    picture?: unknown,
    replyToId?: string | null,
    additionalProperties?: OpenRecord | null,
  ) =>
    postRecord<EventMessage>(
      rm,
      'eventmessage/front',
      { text, replyToId, picture, ...additionalProperties },
      picture ? longRequest : undefined,
    ).then(withShape(message)),
};
