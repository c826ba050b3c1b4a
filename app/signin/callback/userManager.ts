import type { OidcUser } from '#app/types/requests.ts';
import { loadMetadata } from '../identityServer.ts';
import { getOidcStore, type OidcStore } from '../oidcStores.ts';
import { createSignInRequest, readSignInAnswer, type SignInSettings } from '../openIdSignIn.ts';
import { type RequestState, randomId } from '../responseValidation.ts';
import { webStorageStore } from '../stores/webStorageStore.ts';
import { addQueryParams, parseQuery, parseUrlFragment } from '../urlHelpers.ts';

/** The OpenID client of a site's own pages: it signs in and out by redirecting the main window. */

interface StoredRequest extends RequestState {
  authority: string;
  /** What the caller wants back at the end. */
  state: unknown;
}

export class UserManager {
  readonly stateStore: OidcStore;
  readonly userStore: OidcStore;
  readonly #clockSkew: number | undefined;

  constructor(settings: { stateStore?: OidcStore; userStore?: OidcStore; clockSkew?: number } = {}) {
    this.stateStore =
      settings.stateStore ?? getOidcStore('states') ?? webStorageStore(localStorage, 'state:');
    this.userStore = settings.userStore ?? getOidcStore('users') ?? webStorageStore(sessionStorage, 'user:');
    this.#clockSkew = settings.clockSkew;
  }

  async signinRedirect(
    settings: SignInSettings & { authority: string; redirect_uri: string; state?: unknown },
  ): Promise<void> {
    const { authority, state } = settings;
    const { url, request } = await createSignInRequest(settings, settings.redirect_uri);
    await this.#remember(request.id, { ...request, authority, state });
    window.location.assign(url);
  }

  /** Checks the answer in the page's address and stores the user, who carries the state of the sign-in's start. */
  async signinRedirectCallback(): Promise<OidcUser> {
    const { href } = window.location;
    const request = await this.#recall<StoredRequest>(parseUrlFragment(href).state);
    const { user } = await readSignInAnswer(href, request, this.#clockSkew);
    const stated = Object.assign(user, { state: request.state });
    await this.userStore.set(`user:${request.authority}:${request.client_id}`, JSON.stringify(stated));
    return stated;
  }

  async signoutRedirect(settings: {
    metadataUrl: string;
    id_token: string;
    post_logout_redirect_uri: string;
    state?: unknown;
  }): Promise<void> {
    const { metadataUrl, id_token, post_logout_redirect_uri, state } = settings;
    const { end_session_endpoint = '' } = await loadMetadata(metadataUrl);
    const id = randomId();
    await this.#remember(id, { state });
    const parameters = { id_token_hint: id_token, post_logout_redirect_uri, state: id };
    window.location.assign(addQueryParams(end_session_endpoint, parameters));
  }

  async signoutRedirectCallback(): Promise<{ state?: unknown }> {
    const { state } = parseQuery(window.location.search) ?? {};
    return state ? this.#recall(state) : {};
  }

  /** Gives the page's address to the window that opened this one, which goes on with it. */
  async handBack(): Promise<void> {
    const opener: Window = window.opener ?? window.parent;
    opener.postMessage({ url: window.location.href }, window.location.origin);
  }

  async #remember(id: string, request: unknown): Promise<void> {
    await this.stateStore.set(`state:${id}`, JSON.stringify(request));
  }

  async #recall<T>(id: string | undefined): Promise<T> {
    const text = id && (await this.stateStore.remove(`state:${id}`));
    if (!text) throw new Error('No sign-in or sign-out was started for this response');
    return JSON.parse(text);
  }
}
