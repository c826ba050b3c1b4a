/*
 * Starts a redirect to the identity server and completes it when the browser comes back. Since
 * leaving the page loses its memory, the request is saved under a random id, which travels as the
 * `state` parameter and finds the request again on return. A completed sign-in ends as a JSON
 * entry in the user store. Popup and hidden pages skip all this and only post their URL to the
 * window that opened them.
 */
import type { OidcUser } from '#app/types/requests.ts';
import { loadMetadata } from '../identityServer.ts';
import { getOidcStore, type OidcStore } from '../oidcStores.ts';
import { createSignInRequest, parseSignInResponse, type SignInSettings } from '../openIdSignIn.ts';
import { type RequestState, randomId } from '../responseValidation.ts';
import { webStorageStore } from '../stores/webStorageStore.ts';
import { addQueryParams, parseQuery, parseUrlFragment } from '../urlHelpers.ts';

/** The OpenID Connect client for a site's own pages. It signs in and out by redirecting the main window. */

interface StoredRequest extends RequestState {
  /**
   * Kept with the request because the callback needs it to build the key of the stored user.
   */
  authority: string;
  /** Caller data, returned when the flow completes. */
  state: unknown;
}

export class UserManager {
  readonly stateStore: OidcStore;
  readonly userStore: OidcStore;
  readonly #clockSkew: number | undefined;

  constructor(settings: { stateStore?: OidcStore; userStore?: OidcStore; clockSkew?: number } = {}) {
    // By default requests go to localStorage and users to sessionStorage, unless `getOidcStore`
    // supplies a store. The page that completes a flow must use the same state store as the page
    // that started it.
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
    // Must be finished before the navigation, which unloads the page. Without the saved entry the
    // callback throws.
    await this.#saveRequest(request.id, { ...request, authority, state });
    window.location.assign(url);
  }

  /**
   * Validates the response in the page's URL and stores the user, with the `state` passed to
   * `signinRedirect`.
   */
  async signinRedirectCallback(): Promise<OidcUser> {
    const { href } = window.location;
    const request = await this.#takeRequest<StoredRequest>(parseUrlFragment(href).state);
    // The request has already been removed here, so a response that fails validation cannot be
    // tried a second time.
    const { user } = await parseSignInResponse(href, request, this.#clockSkew);
    const userWithState = Object.assign(user, { state: request.state });
    await this.userStore.set(`user:${request.authority}:${request.client_id}`, JSON.stringify(userWithState));
    return userWithState;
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
    await this.#saveRequest(id, { state });
    const parameters = { id_token_hint: id_token, post_logout_redirect_uri, state: id };
    window.location.assign(addQueryParams(end_session_endpoint, parameters));
  }

  async signoutRedirectCallback(): Promise<{ state?: unknown }> {
    // A sign-out returns its state in the query string, a sign-in in the URL fragment.
    const { state } = parseQuery(window.location.search) ?? {};
    // Without a `state` parameter the result is an empty object, but an id that matches no saved
    // request throws.
    return state ? this.#takeRequest(state) : {};
  }

  /** Posts the page's URL to the opener or parent window, which completes the flow. */
  async postUrlToOpener(): Promise<void> {
    const opener: Window = window.opener ?? window.parent;
    opener.postMessage({ url: window.location.href }, window.location.origin);
  }

  async #saveRequest(id: string, request: unknown): Promise<void> {
    await this.stateStore.set(`state:${id}`, JSON.stringify(request));
  }

  async #takeRequest<T>(id: string | undefined): Promise<T> {
    // The text comes from `remove`, so reading a request also uses it up: reloading a callback
    // page ends in the error below.
    const text = id && (await this.stateStore.remove(`state:${id}`));
    if (!text) throw new Error('No sign-in or sign-out was started for this response');
    return JSON.parse(text);
  }
}
