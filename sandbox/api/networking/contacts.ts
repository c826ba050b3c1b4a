/*
 * Lets attendees find, recommend, exclude and contact each other. Every list starts from others or
 * requestsOf, so the visibility rules are applied before any search or scoring. A contact request
 * is a one-way record from personId to targetPersonId whose status moves from Requested to
 * Accepted or Declined, or is Exclude when the sender wants no contact. Creating or answering a
 * request stores it first and then notifies the other side, and an acceptance also makes sure that
 * the two share a discussion.
 */
import { bag } from '../../demo/text.ts';
import type { Entity } from '../../model.ts';
import { changedSince } from '../../query.ts';
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../../routes.ts';
import type { EventStore } from '../../store.ts';
import { notification } from '../notifications.ts';
import { accountsOf, nameOf, publicPerson, withPeople } from '../views.ts';
import { threadBetween } from './discussions.ts';
import { isVisible, others, requestsOf } from './visibility.ts';

/** Finding other attendees, and the contact requests between them. */

function matching(people: Entity[], text: string | null): Entity[] {
  // Splitting an empty text gives one empty string, which the filter removes. A blank search
  // therefore has no words and matches everybody.
  const words = (text ?? '').toLowerCase().split(/\s+/).filter(Boolean);
  return people.filter((person) => {
    const about = `${person.firstname} ${person.lastname} ${person.company}`.toLowerCase();
    // Each word may be any part of the first name, last name or company, in any order, but none
    // may be missing.
    return words.every((word) => about.includes(word));
  });
}

/**
 * Looks in one direction only. To learn whether two people are in contact, call it both ways, as
 * the contact search does.
 */
function requestBetween(event: EventStore, personId: string, targetPersonId: string): Entity | undefined {
  return event
    .all('contactrequest')
    .find((request) => request.personId === personId && request.targetPersonId === targetPersonId);
}

/**
 * A theme counts only if its list for this kind has entries. Missing or malformed preferences give
 * an empty result.
 */
function themesWanted(person: Entity, kind: 'search' | 'propose'): unknown[] {
  const { themes } = (person.preferences ?? {}) as { themes?: Record<string, unknown>[] };
  return (Array.isArray(themes) ? themes : [])
    .filter((theme) => Array.isArray(theme?.[kind]) && theme[kind].length > 0)
    .map((theme) => theme.eventThemeId);
}

/** People who offer what the caller seeks come first. Those already contacted or excluded are left out. */
function recommendations(call: ApiCall): unknown {
  const searched = new Set(themesWanted(call.me, 'search'));
  // Both ends of each request go in, whoever sent it. The caller's own id is among them, which
  // does no harm since others leaves the caller out anyway. Someone who has excluded the caller is
  // not in requestsOf, and so can still appear.
  const known = new Set(
    requestsOf(call).flatMap(({ personId, targetPersonId }) => [personId, targetPersonId]),
  );
  // The score is 1 plus the number of shared themes: if the caller seeks A, B and C and a person
  // proposes B, C and D, it is 3. People without a match keep a score of 1 and come last, in their
  // stored order.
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

/**
 * The role is the side on which the caller stands: personId lists what they sent, including their
 * own exclusions, and targetPersonId what they received.
 */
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
    // requestsOf has already dropped exclusions and people who are no longer visible, so neither
    // can be answered.
    const request = requestsOf(call).find(
      ({ personId, targetPersonId }) => personId === senderId && targetPersonId === me.id,
    );
    if (!request) throw new ApiError(404, 'This person has not asked for a contact.');
    const updated = event.put('contactrequest', {
      id: request.id,
      status,
      statusDate: new Date().toISOString(),
    });
    // Called for its effect: it creates the discussion, unless the two already have one.
    if (status === 'Accepted') threadBetween(event, senderId, me.id);
    notification(call, senderId, {
      message:
        status === 'Accepted'
          ? bag(
              `${nameOf(me)} accepted your contact request`,
              `${nameOf(me)} a accepté votre demande de contact`,
            )
          : bag(
              `${nameOf(me)} declined your contact request`,
              `${nameOf(me)} a refusé votre demande de contact`,
            ),
      relatedToKind: 'Person',
      relatedToId: me.id,
      notificationType: `ContactRequest${status}`,
    });
    return withPeople(event, updated);
  };
}

const eventRoutes: Routes = {
  'POST person/front/me/networking-exclude': ({ event, me, fields }) =>
    requestBetween(event, me.id, String(fields.personId)) ??
    event.put('contactrequest', {
      personId: me.id,
      targetPersonId: String(fields.personId),
      status: 'Exclude',
      text: null,
      creationDate: new Date().toISOString(),
    }),
  'GET person/front/contactrecommandations': recommendations,
  'GET person/front/fastcontactrecommandations': recommendations,
  // Refusals are 400s: the app takes a 403 for an outdated token, and never reads its code.
  'GET person/front/user/:id': ({ event, me, params }) => {
    const person = event.get('person', params.id);
    if (!person) throw new ApiError(404, `There is no person "${params.id}".`);
    // People can read their own profile even if they take no part in networking.
    if (person.id !== me.id) {
      // isVisible would refuse an unregistered caller too, so this check must come first for the
      // app to get code 102.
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

  'GET contactrequest/front/received': requests('targetPersonId'),
  'GET contactrequest/front/sended': requests('personId'),
  'GET contactrequest/front/search': (call) => {
    // Either person may have sent the accepted request, so both directions are checked. A contact
    // who leaves networking drops out of the results.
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
    // Asking again returns the existing request, even a declined one, and sends no second
    // notification.
    if (known && known.status !== 'Exclude') return withPeople(event, known);
    // Only an exclusion by the caller can still be known here. Its id is reused, so the exclusion
    // turns into the request and the pair keeps one record in this direction.
    const request = event.put('contactrequest', {
      id: known?.id,
      personId: me.id,
      targetPersonId: target.id,
      status: 'Requested',
      text: fields.text,
      creationDate: fields.creationDate ?? new Date().toISOString(),
    });
    notification(call, target.id, {
      message: bag(`${nameOf(me)} would like to get in touch`, `${nameOf(me)} souhaite entrer en contact`),
      relatedToKind: 'Person',
      relatedToId: me.id,
      notificationType: 'NewContactRequest',
    });
    return withPeople(event, request);
  },
  'POST contactrequest/front/accept/:personId': replyToRequest('Accepted'),
  'POST contactrequest/front/decline/:personId': replyToRequest('Declined'),
};

export const routes: FeatureRoutes = { event: eventRoutes };
