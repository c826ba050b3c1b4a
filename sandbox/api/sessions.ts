/** Session registrations, recommendations and questions. */
import type { Entity } from '../model.ts';
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../routes.ts';
import { overlap, spansOf } from './timeSpans.ts';

/** A person in an event: the caller, or someone whom a registration form or a badge names. */
type Attendee = Pick<ApiCall, 'event' | 'me'>;

const registrations = ({ event, me }: Attendee): Entity[] =>
  event.all('sessionperson').filter(({ personId }) => personId === me.id);

function sessionOf({ event, params }: ApiCall): Entity {
  const session = event.get('session', params.id);
  if (!session) throw new ApiError(404, `There is no session "${params.id}".`);
  return session;
}

export function setRegistration(call: Attendee, status: 'Active' | 'Deleted', session: Entity): unknown {
  const { event, me } = call;
  const mine = registrations(call);
  const known = mine.find(({ sessionId }) => sessionId === session.id);
  if ((known?.status ?? 'Deleted') === status) return {};
  if (typeof session.quota === 'number') {
    const registered = Number(session.registered ?? 0) + (status === 'Active' ? 1 : -1);
    if (status === 'Active') {
      // Held seats count as free in the session's record, like a seat that someone took a moment ago.
      if (registered + Number(session.heldSeats ?? 0) > session.quota) return { code: 101 };
      const taken = mine
        .filter((entry) => entry.status === 'Active')
        .map((entry) => event.get('session', String(entry.sessionId)))
        .filter((other) => typeof other?.quota === 'number');
      if (taken.some((other) => spansOf(other).some((a) => spansOf(session).some((b) => overlap(a, b))))) {
        return { code: 102 };
      }
    }
    event.put('session', { id: session.id, registered, placesAvailable: session.quota - registered });
  }
  event.put('sessionperson', {
    id: known?.id,
    sessionId: session.id,
    personId: me.id,
    status,
  });
  return {};
}

/** Frees the person's seats and forgets their registrations. */
export function cancelRegistrations(call: Attendee): void {
  for (const { id, sessionId } of registrations(call)) {
    const session = call.event.get('session', String(sessionId));
    if (session) setRegistration(call, 'Deleted', session);
    call.event.remove('sessionperson', id);
  }
}

const eventRoutes: Routes = {
  'GET session/front/mine': registrations,
  'POST session/front/:id/register': (call) => setRegistration(call, 'Active', sessionOf(call)),
  'POST session/front/:id/unregister': (call) => setRegistration(call, 'Deleted', sessionOf(call)),
  'GET session/front/recommended/:id': (call) => {
    const themes = (session: Entity) =>
      (Array.isArray(session.eventThemes) ? session.eventThemes : []).map((theme) => theme.id);
    const session = sessionOf(call);
    const wanted = new Set(themes(session));
    const alike = call.event
      .all('session')
      .filter((other) => other.id !== session.id && themes(other).some((id) => wanted.has(id)));
    return { recommended: alike.slice(0, 6).map(({ id }) => ({ id })) };
  },
  'POST sessionmessage/front': ({ event, me, fields }) => {
    if (!event.get('session', String(fields.sessionId)))
      throw new ApiError(400, 'The message names no session of this event.');
    return event.put('sessionmessage', { ...fields, id: undefined, personId: me.id, likes: 0 });
  },
};

export const routes: FeatureRoutes = { event: eventRoutes };
