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
const sessionCookie = '_session';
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

/** The phone opens sign-in pages without cookies, so no request may find an earlier session here either. */
function dropSession({ req }: Pick<Context, 'req'>): void {
  const cookies = (req.headers.cookie ?? '').split(/;\s*/);
  req.headers.cookie = cookies.filter((cookie) => !cookie.startsWith(`${sessionCookie}=`)).join('; ');
}

function maySignInSilently({ URL: { searchParams } }: Pick<Context, 'URL'>): boolean {
  const scopes = (searchParams.get('scope') ?? '').split(' ');
  return searchParams.get('prompt') === 'none' && scopes.includes(anonymousScope);
}

async function signInStranger(provider: Provider, { req }: Pick<Context, 'req'>): Promise<void> {
  const session = new provider.Session();
  session.loginAccount({ accountId: `${anonymousPrefix}${randomUUID()}` });
  await session.save(3600);
  req.headers.cookie = `${req.headers.cookie}; ${sessionCookie}=${session.jti}`;
}

/** The identity server of one tenant. */
export function createProvider({ issuer, jwks, settings, isPerson }: Options): Provider {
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
    features: { devInteractions: { enabled: false } },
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
    if (ctx.method === 'GET' && ctx.path === '/session/end') dropSession(ctx);
    if (ctx.method === 'GET' && ctx.path === '/auth') {
      dropSession(ctx);
      if (maySignInSilently(ctx) && settings.anonymousAccess) await signInStranger(provider, ctx);
    }
    // The app sends its ID token along with the code; the library takes any such header for a broken client login.
    if (ctx.method === 'POST' && ctx.path === '/token') delete ctx.req.headers.authorization;
    await next();
    // A silent sign-in leaves no cookie behind: it may run beside the login page of a person.
    if (ctx.path === '/auth' && maySignInSilently(ctx)) ctx.remove('Set-Cookie');
    // Spaces are encoded as %20, because the app's fragment parser does not decode "+".
    const location = ctx.response.get('Location');
    if (location.includes('#')) ctx.set('Location', location.replaceAll('+', '%20'));
  });
  return provider;
}
