/*
 * Stores notifications, tells their recipients, and lets users list and dismiss their own. Other
 * features call notification with a message in several languages, and the list route picks the
 * caller's language when it answers.
 */
import type { Bag } from '../demo/text.ts';
import type { Entity } from '../model.ts';
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../routes.ts';

/** The rows of the notification centre. Each message is stored in every language and sent in the user's. */

export function notification(
  call: ApiCall,
  personId: unknown,
  { message, ...about }: Partial<Entity> & { message: Bag },
): void {
  // The caller's fields come last, so they replace defaults such as the notificationType "none".
  call.event.put('notification', {
    personId,
    messageDate: new Date().toISOString(),
    dismissed: false,
    notificationType: 'none',
    message,
    ...about,
  });
  call.notify(personId);
}

const eventRoutes: Routes = {
  'GET person/front/notification/me': ({ event, me, language }) =>
    event
      .all('notification')
      .filter(({ personId }) => personId === me.id)
      .map(({ message, ...rest }) => ({
        ...rest,
        message: typeof message === 'string' ? message : (message as Bag)[language],
      })),
  'POST person/front/notification/dismiss/:id': ({ event, me, params }) => {
    // A missing notification has no personId to match, so it gives the same 404 as someone else's.
    const found = event.get('notification', params.id);
    if (found?.personId !== me.id)
      throw new ApiError(404, `There is no notification "${params.id}" for you.`);
    return event.put('notification', { id: found.id, dismissed: true });
  },
};

export const routes: FeatureRoutes = { event: eventRoutes };
