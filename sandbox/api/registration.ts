/** Registrations to the event itself. */
import type { FeatureRoutes } from '../routes.ts';
import { cancelRegistrations } from './sessions.ts';
import { ownId } from './views.ts';

export const routes: FeatureRoutes = {
  event: {
    'POST registered/front/unregister/:personId': (call) => {
      const id = ownId(call);
      if (!call.me.isRegistered) return { unregistered: false };
      cancelRegistrations(call);
      call.event.put('person', { id, isRegistered: false });
      return { unregistered: true };
    },
  },
};
