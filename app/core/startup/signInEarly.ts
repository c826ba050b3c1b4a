import { initConfig } from '#app/data/requests/apiClient.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { oidcmgr } from '#app/signin/oidcmgr.ts';
import type { AppConfig } from '#app/types/config.ts';
import { getSetUp } from './initialState.ts';

/**
 * Starts the sign-in that the bootstrap will wait for: on a first visit it takes six round trips. Where any event can
 * be opened, the configuration doesn't tell the tenant, so the bootstrap starts it.
 */
export async function signInEarly(config: AppConfig): Promise<void> {
  const setUp = getSetUp(config);
  if (setUp === 'anyevent') return;
  try {
    initConfig(config);
    const event = setUp === 'fixedevent' ? config.startupEventId : undefined;
    const manager = oidcmgr.for({ event, tenant: config.startupTenantId });
    const isFirstVisit = !(await manager.localUser());
    manager.initialize();
    // A first visit has no data either, so it needs the sync next.
    if (event && isFirstVisit) await import('#app/data/sync/eventSync.ts');
  } catch (error) {
    getLogger('Oidc').warn('cannot prepare the start-up', error);
  }
}
