/*
 * Stores discussions and their messages, and serves them to the people who take part. threadOf is
 * the gate for reaching a single discussion: it gives a 404 unless the caller is a participant.
 * sendMessage does the writing for the send route and for meeting replies, and notifies everyone
 * but the sender. Threads hold only participant ids, and names are looked up when a response is
 * built.
 */
import { bag, same } from '../../demo/text.ts';
import type { Entity } from '../../model.ts';
import { changedSince } from '../../query.ts';
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../../routes.ts';
import type { EventStore } from '../../store.ts';
import { withRequestedMeeting } from '../meetingMessages.ts';
import { notification } from '../notifications.ts';
import { nameOf, publicPerson, withPeople } from '../views.ts';

/** Discussion threads and their messages. */

const takesPart = (thread: Entity, personId: string): boolean =>
  Array.isArray(thread.participants) &&
  thread.participants.some((stub: { id?: string }) => stub.id === personId);

/**
 * Only a discussion of exactly these two counts, in either order. A group that includes both is
 * passed over, and a new thread is created if there is no other.
 */
export function threadBetween(event: EventStore, one: string, other: string): Entity {
  const known = event
    .all('discussionthread')
    .find(
      (thread) => participantIds(thread).length === 2 && takesPart(thread, one) && takesPart(thread, other),
    );
  return (
    known ??
    event.put('discussionthread', {
      participants: [{ id: one }, { id: other }],
      creationDate: new Date().toISOString(),
    })
  );
}

export function threadOf({ event, me }: ApiCall, id: unknown): Entity {
  const thread = event.get('discussionthread', String(id));
  if (!thread || !takesPart(thread, me.id))
    throw new ApiError(404, `There is no discussion "${id}" with you in it.`);
  return thread;
}

/**
 * Expects participants to be an array, also in threadBetween, which calls this for each stored
 * thread.
 */
export const participantIds = (thread: Entity): string[] =>
  (thread.participants as { id: string }[]).map(({ id }) => id);

export function sendMessage(call: ApiCall, thread: Entity, message: Record<string, unknown>): Entity {
  const { event, me } = call;
  const now = new Date().toISOString();
  // messageDate is the server's time and sets the order in which messages are listed. The sender's
  // own clock only reaches userMessageDate, so a wrong clock cannot reorder a discussion.
  const stored = event.put('discussionmessage', {
    discussionThreadId: thread.id,
    personId: me.id,
    text: String(message.text ?? ''),
    messageDate: now,
    userMessageDate: message.messageDate ?? now,
    extendedFields: message.extendedFields || null,
  });
  const sent = withRequestedMeeting(event, stored, participantIds(thread));
  for (const personId of participantIds(thread)) {
    if (personId !== me.id) {
      // A text that starts with "trad:" is replaced by a general sentence in the notification;
      // other texts are quoted after the sender's name.
      notification(call, personId, {
        message: String(sent.text).startsWith('trad:')
          ? bag(
              `${nameOf(me)} answered about your meeting`,
              `${nameOf(me)} a répondu au sujet de votre rendez-vous`,
            )
          : same(`${nameOf(me)}: ${sent.text}`),
        relatedToKind: 'DiscussionThread',
        relatedToId: thread.id,
      });
    }
  }
  return sent;
}

/**
 * Membership is tested whatever the wanted filter says, so asking for someone else's discussion
 * gives an empty list, not an error.
 */
function messages(call: ApiCall, wanted: (thread: Entity) => boolean): Entity[] {
  const { event, me, query } = call;
  const threads = new Set(
    event
      .all('discussionthread')
      .flatMap((thread) => (takesPart(thread, me.id) && wanted(thread) ? [thread.id] : [])),
  );
  return event
    .all('discussionmessage')
    .filter(
      (message) =>
        threads.has(String(message.discussionThreadId)) && changedSince(message, query.get('fromDate')),
    )
    .sort((a, b) => String(a.messageDate).localeCompare(String(b.messageDate)))
    .map((message) => withPeople(event, message));
}

const eventRoutes: Routes = {
  'GET discussionthread/front/me': ({ event, me, query }) =>
    event
      .all('discussionthread')
      .filter((thread) => takesPart(thread, me.id) && changedSince(thread, query.get('fromDate')))
      .map((thread) => ({
        ...thread,
        participants: participantIds(thread).map((id) => publicPerson(event.get('person', id)) ?? { id }),
      })),
  'GET discussionthread/front/messages': (call) => messages(call, () => true),
  'GET discussionthread/front/messages/:id': (call) => messages(call, ({ id }) => id === call.params.id),
  'POST discussionthread/front/send/:id': (call) => {
    const { fields } = call;
    // extendedFields alone are enough; the text is then stored as an empty string.
    if (!fields.text && !fields.extendedFields) throw new ApiError(400, 'A message needs a text.');
    const message = sendMessage(call, threadOf(call, call.params.id), fields);
    return call.strict ? message : message.id;
  },
};

export const routes: FeatureRoutes = { event: eventRoutes };
