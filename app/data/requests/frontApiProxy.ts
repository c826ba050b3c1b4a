import { type ApiProxy, appConfig, getAPIProxyForScope, type ScopedCallOptions } from './apiClient.ts';

/** @public Other builds import it from here. */
export { defaultPostHeaderForJsonData } from './apiClient.ts';

/** Returns a front API client that uses the token of one event or tenant. */
export function getFrontAPIProxy(scope?: Pick<ScopedCallOptions, 'tenantid' | 'eventid'>): ApiProxy {
  return getAPIProxyForScope(scope, appConfig().frontApiUrl);
}
