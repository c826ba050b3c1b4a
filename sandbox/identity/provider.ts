import { randomUUID } from 'node:crypto';
import type { Context } from 'koa';
import Provider, {
  type Configuration,
  interactionPolicy,
  type JWKS,
  type KoaContextWithOIDC,
} from 'oidc-provider';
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

/** Two of the library's checks reject what a sandbox needs: plain HTTP and localhost. */
const forgivenRules = ['implicit-force-https', 'implicit-forbid-localhost'];

function relaxClient({ Client }: Provider): void {
  const { prototype: client } = Client as unknown as { prototype: Record<string, (uri: string) => boolean> };
  client.redirectUriAllowed = isCallback;
  client.postLogoutRedirectUriAllowed = isCallback;
  const { Schema } = Client as unknown as {
    Schema: { prototype: { invalidate(message: string, code?: string): void } };
  };
  const { invalidate } = Schema.prototype;
  Schema.prototype.invalidate = function (message, code) {
    if (!code || !forgivenRules.includes(code)) invalidate.call(this, message, code);
  };
}

/** Adds claims that the app checks and the library omits: a refreshed token carries its own request's nonce. */
function completeIdTokens({ IdToken }: Provider, settings: IdentitySettings): void {
  interface Token {
    ctx?: KoaContextWithOIDC;
    payload(): Promise<Record<string, unknown>>;
  }
  const { prototype } = IdToken as unknown as { prototype: Token };
  const { payload } = prototype;
  prototype.payload = async function () {
    const claims = await payload.call(this);
    const form = this.ctx?.oidc.body;
    if (form?.grant_type === 'refresh_token' && form.nonce) claims.nonce = form.nonce;
    if (settings.clockShiftSeconds) claims.iat = Math.floor(Date.now() / 1000) + settings.clockShiftSeconds;
    if (settings.idTokenSubject) claims.sub = settings.idTokenSubject;
    return claims;
  };
}

/** Each tenant keeps its own sessions, though all share one host. */
const sessionCookieOf = (issuer: string) => `_session_${issuer.split('/').at(-1)}`;

function maySignInSilently({ URL: { searchParams } }: Pick<Context, 'URL'>): boolean {
  const scopes = (searchParams.get('scope') ?? '').split(' ');
  return searchParams.get('prompt') === 'none' && scopes.includes(anonymousScope);
}

async function hasSession({ Session }: Provider, { cookies }: Context, cookie: string): Promise<boolean> {
  const session = await Session.find(cookies.get(cookie) ?? '');
  return Boolean(session?.accountId);
}

async function signInStranger(provider: Provider, { req }: Context, cookie: string): Promise<void> {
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
export function createProvider({ issuer, jwks, settings, isPerson }: Options): Provider {
  const sessionCookie = sessionCookieOf(issuer);
  const policy = interactionPolicy.base();
  policy.remove('consent');

  const configuration: Configuration = {
    adapter: createTokenStore(),
    jwks,
    clients: [
      {
        client_id: clientId,
        token_endpoint_auth_method: 'none',
        grant_types: ['implicit', 'authorization_code', 'refresh_token'],
        response_types: ['code id_token token'],
        redirect_uris: [`${new URL(issuer).origin}/oidc/en/signin/callback/`],
      },
    ],
    responseTypes: ['code id_token token'],
    scopes: ['openid', 'offline_access', 'profile', 'view-public-data', anonymousScope],
    claims: { openid: ['sub', 'azp'] },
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
    findAccount: (_ctx, accountId) =>
      isAnonymous(accountId) || isPerson(accountId)
        ? { accountId, claims: () => ({ sub: accountId, azp: clientId }) }
        : undefined,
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
  relaxClient(provider);
  completeIdTokens(provider, settings);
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
    const location = ctx.response.get('Location');
    if (location.includes('#')) ctx.set('Location', location.replaceAll('+', '%20'));
  });
  return provider;
}
