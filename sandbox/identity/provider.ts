import { randomUUID } from 'node:crypto';
import type { Context } from 'koa';
import type {
  ClientMetadata,
  Configuration,
  JWKS,
  KoaContextWithOIDC,
  Provider as OidcProvider,
} from 'oidc-provider';
import { interactionPolicy, Provider } from './oidcProvider.ts';
import { createTokenStore } from './tokenStore.ts';

/** What tests may change while an identity server runs. */
export interface IdentitySettings {
  /** How long access tokens last. */
  accessTokenSeconds: number;
  /** Whether visitors who are not signed in get an anonymous token. */
  anonymousAccess: boolean;
  /** How far the server's clock is ahead of this machine's. */
  clockShiftSeconds: number;
  /** Another person's id, put into the ID tokens in place of the right one. */
  idTokenSubject: string | null;
}

export const usualSettings: IdentitySettings = {
  accessTokenSeconds: 3600,
  anonymousAccess: true,
  clockShiftSeconds: 0,
  idTokenSubject: null,
};

export const clientId = 'implicit-front';
const anonymousScope = 'anonymous-token';
const month = 30 * 24 * 3600;

export const anonymousPrefix = 'anon-';
export const isAnonymous = (accountId: string): boolean => accountId.startsWith(anonymousPrefix);

interface Options {
  issuer: string;
  jwks: JWKS;
  settings: IdentitySettings;
  isPerson(accountId: string): boolean;
}

/** The app's callback pages, in any language and on any origin that a developer serves the app from. */
const isCallback = (uri: string): boolean =>
  URL.canParse(uri) &&
  /^\/(oidc\/[\w-]+\/(signin\/callback|signedout)\/|signinresult)/.test(new URL(uri).pathname);

/** The app's client, registered with the callback page that the request names: no list could hold them all. */
function describeClient(issuer: string): ClientMetadata {
  const { redirect_uri, post_logout_redirect_uri } = Provider.ctx?.query ?? {};
  const named = String(redirect_uri ?? post_logout_redirect_uri);
  const uris = [isCallback(named) ? named : `${new URL(issuer).origin}/oidc/en/signin/callback/`];
  return {
    client_id: clientId,
    // Web clients get no tokens over plain HTTP, not even on this machine.
    application_type: 'native',
    token_endpoint_auth_method: 'none',
    grant_types: ['implicit', 'authorization_code', 'refresh_token'],
    response_types: ['code id_token token'],
    redirect_uris: uris,
    post_logout_redirect_uris: uris,
  };
}

/** Each tenant keeps its own sessions, though all share one host. */
const sessionCookieOf = (issuer: string) => `_session_${issuer.split('/').at(-1)}`;

function maySignInSilently({ URL: { searchParams } }: Pick<Context, 'URL'>): boolean {
  const scopes = (searchParams.get('scope') ?? '').split(' ');
  return searchParams.get('prompt') === 'none' && scopes.includes(anonymousScope);
}

async function hasSession({ Session }: OidcProvider, { cookies }: Context, cookie: string): Promise<boolean> {
  const session = await Session.find(cookies.get(cookie) ?? '');
  return Boolean(session?.accountId);
}

async function signInStranger(provider: OidcProvider, { req }: Context, cookie: string): Promise<void> {
  const session = new provider.Session();
  session.loginAccount({ accountId: `${anonymousPrefix}${randomUUID()}` });
  await session.save(3600);
  req.headers.cookie = `${cookie}=${session.jti}`;
}

/** Ends the session without a question if the app proves whose it is, as the ID token that it was given does. */
function logoutPage(ctx: KoaContextWithOIDC, form: string): void {
  const { session, entities } = ctx.oidc;
  const hint = entities.IdTokenHint as { payload?: { sub?: string } } | undefined;
  const isKnown = hint?.payload?.sub === session?.accountId;
  ctx.body = `<!doctype html><title>Log out</title>${form}
    <button form="op.logoutForm" name="logout" value="yes">Log out</button>
    ${isKnown ? "<script>document.querySelector('button').click()</script>" : ''}`;
}

/** The identity server of one tenant. */
export function createProvider({ issuer, jwks, settings, isPerson }: Options): OidcProvider {
  const sessionCookie = sessionCookieOf(issuer);
  const policy = interactionPolicy.base();
  policy.remove('consent');

  const tokens = createTokenStore();
  const clients = {
    ...tokens('Client'),
    find: async (id: string) => (id === clientId ? describeClient(issuer) : undefined),
  };

  const configuration: Configuration = {
    adapter: (model) => (model === 'Client' ? clients : tokens(model)),
    jwks,
    subjectTypes: ['pairwise'],
    pairwiseIdentifier: (_ctx, accountId) => settings.idTokenSubject ?? accountId,
    responseTypes: ['code id_token token'],
    scopes: ['openid', 'offline_access', 'profile', 'view-public-data', anonymousScope],
    claims: { openid: ['sub', 'azp', 'iat', 'at_hash'] },
    conformIdTokenClaims: false,
    extraParams: ['code', 'lang', 'auth-info'],
    pkce: { required: () => false },
    clientBasedCORS: () => true,
    cookies: {
      keys: [randomUUID()],
      long: { signed: false, httpOnly: true, sameSite: 'lax' },
      short: { signed: false, httpOnly: true, sameSite: 'lax' },
      names: { session: sessionCookie },
    },
    features: { devInteractions: { enabled: false }, rpInitiatedLogout: { logoutSource: logoutPage } },
    interactions: { policy, url: (_ctx, interaction) => `${issuer}/login/${interaction.uid}` },
    issueRefreshToken: () => true,
    rotateRefreshToken: true,
    expiresWithSession: () => false,
    renderError(ctx, { error, error_description }) {
      ctx.type = 'text';
      ctx.body = `${error}: ${error_description}`;
    },
    ttl: {
      AccessToken: () => settings.accessTokenSeconds,
      AuthorizationCode: 60,
      Grant: month,
      IdToken: 3600,
      Interaction: 3600,
      RefreshToken: month,
      Session: 3600,
    },
    findAccount({ oidc }, accountId, token) {
      if (!isAnonymous(accountId) && !isPerson(accountId)) return undefined;
      // The app expects the nonce of its latest request, where the library repeats that of the sign-in.
      if (token?.kind === 'RefreshToken') Object.assign(token, { nonce: oidc.body?.nonce });
      const claims = () => ({
        sub: accountId,
        azp: clientId,
        iat: Math.floor(Date.now() / 1000) + settings.clockShiftSeconds,
        // The library puts the token's hash in its place.
        at_hash: oidc.entities.AccessToken?.jti,
      });
      return { accountId, claims };
    },
    async loadExistingGrant(ctx) {
      const { client, session, params } = ctx.oidc;
      const accountId = session?.accountId ?? '';
      const grant = new ctx.oidc.provider.Grant({ clientId: client?.clientId ?? '', accountId });
      const requested = String(params?.scope ?? '').split(' ');
      grant.addOIDCScope(
        requested.filter((scope) => scope !== anonymousScope || isAnonymous(accountId)).join(' '),
      );
      await grant.save();
      return grant;
    },
  };

  const provider = new Provider(issuer, configuration);
  provider.use(async (ctx, next) => {
    const isStranger =
      ctx.method === 'GET' &&
      ctx.path === '/auth' &&
      settings.anonymousAccess &&
      maySignInSilently(ctx) &&
      !(await hasSession(provider, ctx, sessionCookie));
    if (isStranger) await signInStranger(provider, ctx, sessionCookie);
    // The app sends its ID token along with the code; the library takes any such header for a broken client login.
    if (ctx.method === 'POST' && ctx.path === '/token') delete ctx.req.headers.authorization;
    await next();
    // A stranger gets no session: the sign-in may run beside the login page of a person.
    if (isStranger) ctx.remove('Set-Cookie');
    // Spaces are encoded as %20, because the app's fragment parser does not decode "+".
    const location = String(ctx.response.headers.location ?? '');
    if (location.includes('#')) ctx.set('Location', location.replaceAll('+', '%20'));
  });
  return provider;
}
