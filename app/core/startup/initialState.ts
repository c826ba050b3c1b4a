/*
 * Derives the first store state and the kind of start-up from the ids in the configuration. Both
 * functions ask for a website id and a customer id together, so the rootwebsite slice exists
 * exactly when the set-up is 'rootwebsite'; a change to one condition needs the same change in the
 * other.
 */
import type { AppConfig } from '#app/types/config.ts';
import type { AppState } from '#app/types/state.ts';

/** The slices that the configuration decides; the others start from their reducers' defaults. */
export function getInitialState(config: AppConfig): Partial<AppState> {
  const { startupEventId, startupWebsiteId, startupCustomerId, startupTenantId } = config;
  const ids = { customerid: startupCustomerId, tenantid: startupTenantId };
  return {
    appMetaData: {
      origin: 'phone',
      urls: {
        pageUrl: startupEventId
          ? (_event, _languageCode, path) => `/${path}`
          : (event, _languageCode, path) => `/${event?.tinyUrl}/${path}`,
        contentUrl: (path) => `./${path}`,
      },
    },
    ...(startupEventId && { event: { ...ids, eventid: startupEventId } }),
    ...(startupWebsiteId && startupCustomerId && { rootwebsite: { ...ids, websiteid: startupWebsiteId } }),
  };
}

export type SetUp = 'rootwebsite' | 'fixedevent' | 'anyevent';

/**
 * The website wins over the event: with all three ids set the result is 'rootwebsite', although
 * the state then holds an event slice too.
 */
export function getSetUp({ startupEventId, startupWebsiteId, startupCustomerId }: AppConfig): SetUp {
  if (startupWebsiteId && startupCustomerId) {
    return 'rootwebsite';
  }
  return startupEventId ? 'fixedevent' : 'anyevent';
}
