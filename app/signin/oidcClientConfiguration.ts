import { isInShell } from '#app/platform/shell.ts';
import type { OidcParams } from '#app/types/requests.ts';
import { inAppBrowserWindows } from './inAppBrowserWindows.ts';
import type { NavigatorProvider } from './signInWindow.ts';
import { addQueryParams, combine } from './urlHelpers.ts';
import { webWindows } from './webWindows.ts';

/** Sign-in settings common to all events. "{lang}" in a redirect URI is replaced with the language. */
export interface OidcBaseConfiguration {
  lang: string;
  authority: string;
  /** The only tenant of this build. */
  tenant?: string;
  /** Makes the server bypass its cache for the discovery document. */
  clearcache?: boolean;
  client_id: string;
  scopes: string[];
  response_types: string[];
  popup_redirect_uri: string;
  silent_redirect_uri: string;
  post_logout_redirect_uri: string;
}

/** Sign-in settings for one event or tenant. */
export interface OidcConfiguration {
  /** URL of the tenant's identity server. */
  authority: string;
  metadataUrl: string;
  client_id: string;
  scope: string;
  response_type: string;
  popup_redirect_uri: string;
  silent_redirect_uri: string;
  post_logout_redirect_uri: string;
  /** Query parameters added to the sign-in and sign-out URLs. */
  query: Record<string, string | undefined>;
  navigators: NavigatorProvider;
}

let base: OidcBaseConfiguration | undefined;
let navigatorProvider: NavigatorProvider | undefined;

export function defineBaseConfiguration(configuration: OidcBaseConfiguration): void {
  base = configuration;
}

export function changeBaseConfigurationLang(lang: string): void {
  if (base) base = { ...base, lang };
}

/** Overrides the default sign-in windows of the phone shell or the browser. */
export function setDefaultNavigatorProvider(provider: NavigatorProvider): void {
  navigatorProvider = provider;
}

/** Computed for each operation, so that a language change applies immediately. */
export function configurationFor({ event, tenant }: OidcParams): OidcConfiguration {
  if (!base) throw new Error('Sign-in is used before it is configured');
  const { lang, client_id, clearcache } = base;
  const localized = (uri: string) => uri.replace('{lang}', lang);
  const realm = base.tenant || tenant;
  const authority = base.authority.replace(/\/$/, '') + (realm ? `/${realm}` : '');
  return {
    authority,
    metadataUrl: addQueryParams(discoveryUrl(authority), {
      event: event || undefined,
      clearcache: clearcache ? '1' : undefined,
    }),
    client_id,
    scope: base.scopes.join(' '),
    response_type: base.response_types.join(' '),
    popup_redirect_uri: localized(base.popup_redirect_uri),
    silent_redirect_uri: localized(base.silent_redirect_uri),
    post_logout_redirect_uri: localized(base.post_logout_redirect_uri),
    query: { code: base.tenant ? undefined : event || undefined, lang },
    navigators: navigatorProvider ?? (isInShell() ? inAppBrowserWindows : webWindows),
  };
}

export function discoveryUrl(authority: string): string {
  return combine('/', authority, '.well-known/openid-configuration');
}
