/*
 * Stores likes and favourite exhibitors as records whose status switches between Active and
 * Deleted, and keeps the number of likes on each message in step. Favourites use mark directly,
 * while like wraps it to check the message and adjust its count.
 */
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../routes.ts';

/** The messages that the user likes, and their favourite exhibitors. */

/** Keeps one record per person and target, so the request is idempotent. */
function mark(kind: string, targetKey: string, status: 'Active' | 'Deleted') {
  return ({ event, me, params }: ApiCall) => {
    const target = params.id ?? '';
    const known = event.all(kind).find((entry) => entry.personId === me.id && entry[targetKey] === target);
    // Without a known record the id is undefined and a new one is created, even when the status is
    // Deleted.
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
    // Must be counted before mark changes the record, or the difference below would be zero.
    const before = liked();
    mark('like', 'messageId', status)(call);
    // Only the difference is applied, so a count with no like records behind it survives. From 7,
    // a first like gives 7 + 1 - 0 = 8, and repeating it gives 8 + 1 - 1 = 8.
    return event.put(kind, { id: message.id, likes: Number(message.likes ?? 0) + liked() - before });
  };
}

const eventRoutes: Routes = {
  'GET person/front/favorite/me': ({ event, me }) =>
    event.all('like').filter((entry) => entry.personId === me.id && entry.status === 'Active'),
  'POST person/front/favorite/add/:kind/:id': like('Active'),
  'POST person/front/favorite/remove/:kind/:id': like('Deleted'),
  'POST favorite-exhibitors/front/add/:id': mark('favorite-exhibitors', 'exhibitorId', 'Active'),
  'POST favorite-exhibitors/front/remove/:id': mark('favorite-exhibitors', 'exhibitorId', 'Deleted'),
};

export const routes: FeatureRoutes = { event: eventRoutes };
