/*
 * Runs an OpenID provider for each tenant, and one for the bare authority, behind a single Koa
 * middleware. A request is matched to its provider by path; the login page is served here, and the
 * rest goes to the provider with the mount path cut off. In the other direction, findCaller turns
 * an access token that the API receives into a caller by asking the providers. They share one
 * signing key and one settings object, which is meant to be changed while the servers run.
 */
import { generateKeyPairSync } from 'node:crypto';
import { text } from 'node:stream/consumers';
import type { Context, Middleware } from 'koa';
import type Provider from 'oidc-provider';
import type { Account } from '../model.ts';
import type { Caller } from '../routes.ts';
import type { PlatformStore } from '../store.ts';
import { loginPage } from './loginPage.ts';
import {
  anonymousPrefix,
  clientId,
  createProvider,
  type IdentitySettings,
  isAnonymous,
  usualSettings,
} from './provider.ts';

/** The platform's identity servers: one for each tenant below the authority, and one at the authority itself. */
export interface IdentityServers {
  /**
   * The same object that the providers hold: change its fields to change their behaviour.
   */
  settings: IdentitySettings;
  serve: Middleware;
  /**
   * Gives undefined when no provider knows the token or when it is no longer valid.
   */
  findCaller(accessToken: string): Promise<Caller | undefined>;
  /** Issues an access token without a sign-in, for tests; an anonymous one when no person is given. */
  issueToken(personId?: string, tenant?: string): Promise<string>;
}

interface Tenant {
  /**
   * Undefined for the provider at the authority itself.
   */
  name: string | undefined;
  /**
   * The path of the issuer, without a slash at the end, such as "/identity/t1".
   */
  path: string;
  provider: Provider;
}

/** The signing key is generated on each run, so none is stored in the code. */
const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
/**
 * The private key also contains the public part, which is what clients fetch to verify signatures.
 */
const jwks = {
  keys: [{ ...privateKey.export({ format: 'jwk' }), kid: 'sandbox', use: 'sig', alg: 'RS256' }],
};

export function createIdentityServers(
  authority: string,
  tenants: string[],
  platform: PlatformStore,
): IdentityServers {
  const settings = { ...usualSettings };
  const isPerson = (id: string) => platform.accounts.some(({ personId }) => personId === id);
  // The Set drops tenants that are named twice. The bare authority must stay last: its path is the
  // beginning of every tenant's path, and the search in "serve" takes the first match.
  const servers = [...new Set(tenants), undefined].map((name): Tenant => {
    const issuer = name ? `${authority}/${name}` : authority;
    const provider = createProvider({ issuer, jwks, settings, isPerson });
    return { name, path: new URL(issuer).pathname, provider };
  });

  function serveServerTime(ctx: Context): void {
    ctx.set('Access-Control-Allow-Origin', '*');
    // Scripts from another origin cannot read the Date header unless it is exposed.
    ctx.set('Access-Control-Expose-Headers', 'Date');
    ctx.set('Cache-Control', 'no-store');
    // Without a shift, Node sets the header itself. A shift of 180 puts the clock three minutes
    // ahead.
    if (settings.clockShiftSeconds) {
      ctx.set('Date', new Date(Date.now() + settings.clockShiftSeconds * 1000).toUTCString());
    }
    ctx.body = '';
    ctx.status = 200;
  }

  // Shows the login page on a GET and handles its form on a POST. A refused form falls through to
  // the same page.
  async function serveLogin(ctx: Context, provider: Provider): Promise<void> {
    const { params } = await provider.interactionDetails(ctx.req, ctx.res);
    const finish = async (result: Parameters<Provider['interactionFinished']>[2]) => {
      // The provider writes to the raw response, so Koa must not write one as well.
      ctx.respond = false;
      await provider.interactionFinished(ctx.req, ctx.res, result);
    };
    let refused: string | undefined;
    if (ctx.method === 'POST') {
      const form = new URLSearchParams(await text(ctx.req));
      // Looked at first, so cancelling wins over anything else in the form.
      if (form.has('cancel')) {
        return finish({ error: 'access_denied', error_description: 'The person cancelled the sign-in.' });
      }
      const account = accountOf(platform.accounts, form);
      if (account) return finish({ login: { accountId: account.personId } });
      // Undefined means that nothing was tried yet, so even a form without a login must leave a
      // text here.
      refused = form.get('login') ?? '';
    }
    // The app sends the event's id as "code"; an unknown one leaves the page without title and
    // colour.
    const event = typeof params.code === 'string' ? platform.event(params.code) : undefined;
    const theme = event?.templates.find(({ tinyUrl }) => tinyUrl === 'visualconfig')?.config.global as
      | { mainColor?: string }
      | undefined;
    const language = typeof params.lang === 'string' ? params.lang : undefined;
    ctx.type = 'html';
    ctx.body = loginPage({
      language,
      eventTitle: titleIn(event?.detail.title, language),
      accent: theme?.mainColor,
      accounts: platform.accounts,
      refused,
    });
  }

  return {
    settings,
    async serve(ctx, next) {
      // The empty entry stands for the root, so the clock answers at "/servertime",
      // "/identity/servertime" and "/identity/t1/servertime".
      const clocks = ['', ...servers.map(({ path }) => path)];
      if (clocks.some((path) => ctx.path === `${path}/servertime`)) return serveServerTime(ctx);
      // The added slash keeps "/identity/t1" from catching "/identity/t10/auth".
      const tenant = servers.find(({ path }) => ctx.path.startsWith(`${path}/`));
      if (!tenant) return next();
      if (ctx.path.startsWith(`${tenant.path}/login/`)) return serveLogin(ctx, tenant.provider);
      const handle = tenant.provider.callback();
      // The library reads its own mount point from the difference between the two.
      const request = Object.assign(ctx.req, { originalUrl: ctx.req.url });
      // "/identity/t1/auth?x=1" becomes "/auth?x=1". This has to follow the line above, which
      // saves the full address.
      request.url = request.url?.slice(tenant.path.length);
      ctx.respond = false;
      await handle(request, ctx.res);
    },
    async findCaller(accessToken) {
      // The token does not say here which tenant issued it, so the providers are asked in turn and
      // the one that finds it gives the tenant's name.
      for (const { name, provider } of servers) {
        const token = await provider.AccessToken.find(accessToken);
        if (token?.isValid) {
          return { accountId: token.accountId, anonymous: isAnonymous(token.accountId), tenant: name };
        }
      }
      return undefined;
    },
    // Without a tenant, the name is undefined and matches the authority's own provider. The
    // person's id is not looked up.
    async issueToken(personId = `${anonymousPrefix}test`, tenant) {
      const provider = servers.find(({ name }) => name === tenant)?.provider;
      const client = await provider?.Client.find(clientId);
      if (!provider || !client) throw new Error(`There is no tenant "${tenant}".`);
      return new provider.AccessToken({ accountId: personId, client, grantId: 'test', gty: 'test' }).save();
    },
  };
}

function accountOf(accounts: Account[], form: URLSearchParams): Account | undefined {
  if (form.has('person')) return accounts.find(({ personId }) => personId === form.get('person'));
  const login = form.get('login')?.trim().toLowerCase();
  return accounts.find(
    (account) => account.login.toLowerCase() === login && account.password === form.get('password'),
  );
}

/**
 * Takes a plain text or one text per language. A missing language counts as "en", and a missing
 * translation gives way to the first text: { fr: 'Salon' } gives "Salon" for "de".
 */
function titleIn(title: unknown, language: string | undefined): string | undefined {
  if (typeof title === 'string') return title;
  const texts = (title ?? {}) as Record<string, string | undefined>;
  return texts[language ?? 'en'] ?? Object.values(texts)[0];
}
