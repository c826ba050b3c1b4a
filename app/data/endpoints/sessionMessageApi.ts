/*
 * Reads the messages of sessions through a data source and posts new ones or replies.
 */
import { type FrontDataSourceOptions, getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import { message } from '#app/data/requests/messageShape.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { postRecord } from './endpoints.ts';

export interface SessionMessage extends OpenRecord {
  id: string;
  text?: string;
  likes?: number;
}

export const sessionMessageApi = {
  // The `message` shape overrides one in the options. It applies to messages read here, not to the
  // response of `sendSessionMessage`.
  sessionMessagesDataSource: (rm: RequestManagers, options?: FrontDataSourceOptions) =>
    getFrontDataSource<SessionMessage>(rm.apiv2, 'sessionmessage', { ...options, record: message }),

  // The caller supplies the date. Leaving out `replyTo` sends null, which marks a message that
  // answers no other.
  sendSessionMessage: (
    rm: RequestManagers,
    sessionId: string,
    text: string,
    date: Date | string,
    replyTo: string | null = null,
  ) => postRecord<SessionMessage>(rm, 'sessionmessage/front', { sessionId, text, date, replyTo }),
};
