import type { Entity } from '../model.ts';
import { changedSince } from '../query.ts';
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../routes.ts';
import type { EventStore } from '../store.ts';
import { withStoredFiles } from './files.ts';
import { withRequestedMeeting } from './meetingMessages.ts';
import { accountsOf, publicPerson, withPeople } from './views.ts';

/** The signed-in user's profile, contacts, discussions, favourites and notifications. */

export const isInNetworking = (person: Entity): boolean =>
  Boolean(person.isRegistered) && person.allowNetworking === true;

/** Whether the person has consented, and is of a kind that the event admits. */
function isVisible(event: EventStore, person: Entity): boolean {
  const { networking } = (event.detail.configuration ?? {}) as {
    networking?: { allowedPersonKinds?: string[] };
  };
  const admitted = networking?.allowedPersonKinds ?? [];
  const kinds = (person.kinds ?? []) as string[];
  const isAdmitted = admitted.length === 0 || admitted.some((kind) => kinds.includes(kind));
  return isInNetworking(person) && isAdmitted;
}

/** The people whom the caller may see. Consent goes both ways: a caller who is not visible sees nobody. */
export function others({ event, me }: ApiCall): Entity[] {
  if (!isVisible(event, me)) return [];
  return event.all('person').filter((person) => person.id !== me.id && isVisible(event, person));
}

/** The caller's contact requests with people whom they may see. Nobody learns that they were excluded. */
export function requestsOf(call: ApiCall): Entity[] {
  const visible = new Set<unknown>(others(call).map(({ id }) => id));
  return call.event
    .all('contactrequest')
    .filter(({ personId, targetPersonId, status }) =>
      personId === call.me.id
        ? visible.has(targetPersonId)
        : targetPersonId === call.me.id && visible.has(personId) && status !== 'Exclude',
    );
}

function matching(people: Entity[], text: string | null): Entity[] {
  const words = (text ?? '').toLowerCase().split(/\s+/).filter(Boolean);
  return people.filter((person) => {
    const about = `${person.firstname} ${person.lastname} ${person.company}`.toLowerCase();
    return words.every((word) => about.includes(word));
  });
}

function requestBetween(event: EventStore, personId: string, targetPersonId: string): Entity | undefined {
  return event
    .all('contactrequest')
    .find((request) => request.personId === personId && request.targetPersonId === targetPersonId);
}

export function notification(call: ApiCall, personId: unknown, about: Partial<Entity>): void {
  call.event.put('notification', {
    personId,
    messageDate: new Date().toISOString(),
    dismissed: false,
    notificationType: 'none',
    ...about,
  });
  call.notify(personId);
}

const nameOf = (person: Entity) => `${person.firstname ?? ''} ${person.lastname ?? ''}`.trim();

function themesWanted(person: Entity, kind: 'search' | 'propose'): unknown[] {
  const { themes } = (person.preferences ?? {}) as { themes?: Record<string, unknown>[] };
  return (Array.isArray(themes) ? themes : [])
    .filter((theme) => Array.isArray(theme?.[kind]) && theme[kind].length > 0)
    .map((theme) => theme.eventThemeId);
}

/** People who offer what the caller seeks come first. Those already contacted or excluded are left out. */
function recommendations(call: ApiCall): unknown {
  const searched = new Set(themesWanted(call.me, 'search'));
  const known = new Set(
    requestsOf(call).flatMap(({ personId, targetPersonId }) => [personId, targetPersonId]),
  );
  const recommandedContacts = others(call)
    .filter(({ id }) => !known.has(id))
    .map((person) => ({
      id: person.id,
      person: publicPerson(person),
      score: 1 + themesWanted(person, 'propose').filter((theme) => searched.has(theme)).length,
    }))
    .sort((a, b) => b.score - a.score)
    .slice(0, 30);
  return { recommandedContacts };
}

function requests(role: 'personId' | 'targetPersonId') {
  return (call: ApiCall) =>
    requestsOf(call)
      .filter((request) => request[role] === call.me.id && changedSince(request, call.query.get('fromDate')))
      .map((request) => withPeople(call.event, request));
}

function replyToRequest(status: 'Accepted' | 'Declined') {
  return (call: ApiCall) => {
    const { event, me, params } = call;
    const senderId = params.personId ?? '';
    const request = requestsOf(call).find(
      ({ personId, targetPersonId }) => personId === senderId && targetPersonId === me.id,
    );
    if (!request) throw new ApiError(404, 'This person has not asked for a contact.');
    const updated = event.put('contactrequest', {
      id: request.id,
      status,
      statusDate: new Date().toISOString(),
    });
    if (status === 'Accepted') threadBetween(event, senderId, me.id);
    notification(call, senderId, {
      message: `${nameOf(me)} ${status === 'Accepted' ? 'accepted' : 'declined'} your contact request`,
      relatedToKind: 'Person',
      relatedToId: me.id,
      notificationType: `ContactRequest${status}`,
    });
    return withPeople(event, updated);
  };
}

const takesPart = (thread: Entity, personId: string): boolean =>
  Array.isArray(thread.participants) &&
  thread.participants.some((stub: { id?: string }) => stub.id === personId);

function threadBetween(event: EventStore, one: string, other: string): Entity {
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

export const participantIds = (thread: Entity): string[] =>
  (thread.participants as { id: string }[]).map(({ id }) => id);

export function sendMessage(call: ApiCall, thread: Entity, message: Record<string, unknown>): Entity {
  const { event, me } = call;
  const now = new Date().toISOString();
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
      notification(call, personId, {
        message: String(sent.text).startsWith('trad:')
          ? `${nameOf(me)} answered about your meeting`
          : `${nameOf(me)}: ${sent.text}`,
        relatedToKind: 'DiscussionThread',
        relatedToId: thread.id,
      });
    }
  }
  return sent;
}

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

/** Keeps one record per person and target, so the request is idempotent. */
function mark(kind: string, targetKey: string, status: 'Active' | 'Deleted') {
  return ({ event, me, params }: ApiCall) => {
    const target = params.id ?? '';
    const known = event.all(kind).find((entry) => entry.personId === me.id && entry[targetKey] === target);
    return event.put(kind, { id: known?.id, personId: me.id, [targetKey]: target, status });
  };
}

function like(status: 'Active' | 'Deleted') {
  return (call: ApiCall) => {
    const { event, params } = call;
    const kind = String(params.kind).toLowerCase();
    const message = ['eventmessage', 'sessionmessage'].includes(kind)
      ? event.get(kind, params.id)
      : undefined;
    if (!message) throw new ApiError(404, `There is no ${params.kind} "${params.id}".`);
    const liked = () =>
      event.all('like').filter((entry) => entry.messageId === message.id && entry.status === 'Active').length;
    const before = liked();
    mark('like', 'messageId', status)(call);
    return event.put(kind, { id: message.id, likes: Number(message.likes ?? 0) + liked() - before });
  };
}

const textFields = ['firstname', 'lastname', 'company', 'jobTitle', 'mail'];

const saveOwnProperty =
  (name: string) =>
  ({ event, me, fields }: ApiCall) =>
    event.put('person', { ...me, [name]: fields });

const eventRoutes: Routes = {
  'GET person/front/me': ({ event, me }) => ({ ...me, exhibitorAccounts: accountsOf(event, me.id) }),
  'POST person/front/me/details': (call) => {
    const { event, me, fields } = call;
    const { kinds, isRegistered, badgeId, exhibitorAccounts, ...changes } = fields;
    const notText = textFields.find((name) => typeof (changes[name] ?? '') !== 'string');
    if (notText) throw new ApiError(400, `${notText} must be a text.`);
    return event.put('person', { ...me, ...withStoredFiles(call, changes, me), id: me.id });
  },
  'POST person/front/me/preferences': saveOwnProperty('preferences'),
  'POST person/front/me/notification-preferences': saveOwnProperty('notificationPreferences'),
  'POST person/front/me/allownetworking': ({ event, me, fields }) => {
    if (typeof fields.allowNetworking !== 'boolean')
      throw new ApiError(400, 'allowNetworking must be true or false.');
    return event.put('person', { ...me, allowNetworking: fields.allowNetworking });
  },
  'POST person/front/me/networking-exclude': ({ event, me, fields }) =>
    requestBetween(event, me.id, String(fields.personId)) ??
    event.put('contactrequest', {
      personId: me.id,
      targetPersonId: String(fields.personId),
      status: 'Exclude',
      text: null,
      creationDate: new Date().toISOString(),
    }),
  'POST person/front/me/device': ({ event, me, fields }) =>
    event.put('device', { ...fields, id: String(fields.deviceId ?? '') || undefined, personId: me.id }),
  'GET person/front/contactrecommandations': recommendations,
  'GET person/front/fastcontactrecommandations': recommendations,
  // Refusals are 400s: the app takes a 403 for an outdated token, and never reads its code.
  'GET person/front/user/:id': ({ event, me, params }) => {
    const person = event.get('person', params.id);
    if (!person) throw new ApiError(404, `There is no person "${params.id}".`);
    if (person.id !== me.id) {
      if (!me.isRegistered)
        throw new ApiError(400, 'Only people registered to the event see other attendees.', 102);
      if (!isVisible(event, me))
        throw new ApiError(400, 'Only people who take part in networking see others.');
      if (!isVisible(event, person)) throw new ApiError(400, 'This person takes no part in networking.', 101);
    }
    const { sessions, preferences } = person;
    return {
      ...publicPerson(person),
      sessions,
      preferences,
      exhibitorAccounts: accountsOf(event, person.id),
    };
  },
  'GET person/front/search': (call) => matching(others(call), call.query.get('search')).map(publicPerson),
  'GET person/front/favorite/me': ({ event, me }) =>
    event.all('like').filter((entry) => entry.personId === me.id && entry.status === 'Active'),
  'POST person/front/favorite/add/:kind/:id': like('Active'),
  'POST person/front/favorite/remove/:kind/:id': like('Deleted'),
  'GET person/front/notification/me': ({ event, me }) =>
    event.all('notification').filter(({ personId }) => personId === me.id),
  'POST person/front/notification/dismiss/:id': ({ event, me, params }) => {
    const found = event.get('notification', params.id);
    if (found?.personId !== me.id)
      throw new ApiError(404, `There is no notification "${params.id}" for you.`);
    return event.put('notification', { id: found.id, dismissed: true });
  },

  'GET contactrequest/front/received': requests('targetPersonId'),
  'GET contactrequest/front/sended': requests('personId'),
  'GET contactrequest/front/search': (call) => {
    const known = others(call).filter(({ id }) =>
      [requestBetween(call.event, call.me.id, id), requestBetween(call.event, id, call.me.id)].some(
        (request) => request?.status === 'Accepted',
      ),
    );
    return matching(known, call.query.get('search')).map(publicPerson);
  },
  'POST contactrequest/front/create': (call) => {
    const { event, me, fields } = call;
    const target = event.get('person', String(fields.targetPersonId));
    if (!target || target.id === me.id)
      throw new ApiError(400, 'The targetPersonId names no other person of this event.');
    if (!isVisible(event, me) || !isVisible(event, target))
      throw new ApiError(400, 'Both people must take part in networking.', 101);
    const known = requestBetween(event, me.id, target.id);
    if (known && known.status !== 'Exclude') return withPeople(event, known);
    const request = event.put('contactrequest', {
      id: known?.id,
      personId: me.id,
      targetPersonId: target.id,
      status: 'Requested',
      text: fields.text,
      creationDate: fields.creationDate ?? new Date().toISOString(),
    });
    notification(call, target.id, {
      message: `${nameOf(me)} would like to get in touch`,
      relatedToKind: 'Person',
      relatedToId: me.id,
      notificationType: 'NewContactRequest',
    });
    return withPeople(event, request);
  },
  'POST contactrequest/front/accept/:personId': replyToRequest('Accepted'),
  'POST contactrequest/front/decline/:personId': replyToRequest('Declined'),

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
    if (!fields.text && !fields.extendedFields) throw new ApiError(400, 'A message needs a text.');
    return sendMessage(call, threadOf(call, call.params.id), fields).id;
  },

  'POST favorite-exhibitors/front/add/:id': mark('favorite-exhibitors', 'exhibitorId', 'Active'),
  'POST favorite-exhibitors/front/remove/:id': mark('favorite-exhibitors', 'exhibitorId', 'Deleted'),
};

export const routes: FeatureRoutes = { event: eventRoutes };
