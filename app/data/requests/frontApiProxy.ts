import { type ApiProxy, appConfig, getAPIProxyForScope, type ScopedCallOptions } from './apiClient.ts';

export { defaultPostHeaderForJsonData } from './apiClient.ts';
export { getFrontEntityDataSource } from './frontEntityDataSource.ts';

/** Calls on the front API with the token of one event or tenant. */
export function getFrontAPIProxy(scope?: Pick<ScopedCallOptions, 'tenantid' | 'eventid'>): ApiProxy {
  return getAPIProxyForScope(scope, appConfig().frontApiUrl);
}
