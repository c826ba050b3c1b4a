import type { Entity } from '../model.ts';
import type { EventStore } from '../store.ts';

/** Meeting requests and invitations are discussion messages, with a payload in the JSON of their `extendedFields`. */

interface ExtendedFields {
  type?: string;
  payload?: Record<string, unknown>;
}

/** Fields that cannot be read are passed on as they are: the app must cope with them. */
function fieldsOf(message: Entity): ExtendedFields | undefined {
  try {
    return JSON.parse(String(message.extendedFields)) ?? undefined;
  } catch {
    return undefined;
  }
}

export function changePayload(event: EventStore, message: Entity, changes: object): Entity {
  const fields = fieldsOf(message);
  if (!fields) return message;
  const extendedFields = JSON.stringify({ ...fields, payload: { ...fields.payload, ...changes } });
  return event.put('discussionmessage', { id: message.id, extendedFields });
}

/** Creates the meeting that a message requests, if any, and adds its id to the message. */
export function withRequestedMeeting(event: EventStore, message: Entity, personIds: string[]): Entity {
  const request = fieldsOf(message);
  if (request?.type !== 'meetingrequest') return message;
  const { location, meetingKind, capacity, exhibitorAccountId } = request.payload ?? {};
  const meeting = event.put('meeting', {
    title: message.text,
    location: typeof location === 'string' ? location : '',
    status: 'Requested',
    meetingKind,
    capacity,
    request,
    discussionThreadId: message.discussionThreadId,
    fromMessageId: message.id,
    meetingCreationDate: message.messageDate,
    meetingPersons: personIds.map((personId) => ({
      id: crypto.randomUUID(),
      personId,
      status: 'Requested',
      isOwner: personId === message.personId,
      exhibitorAccountId: (personId === message.personId && exhibitorAccountId) || null,
    })),
  });
  return changePayload(event, message, { requestedMeetingId: meeting.id });
}
