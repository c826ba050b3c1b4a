import type { OidcProfile, OidcUser } from '#app/types/requests.ts';

type Fields = Omit<OidcUser, 'expired' | 'scopes'>;

export const secondsNow = (): number => Math.round(Date.now() / 1000);

/** A visitor's sign-in: the identity server grants this scope to nobody else. */
export const anonymousScope = 'anonymous-token';

export const isAnonymous = ({ scopes }: Pick<OidcUser, 'scopes'>): boolean => scopes.includes(anonymousScope);

/** Returns the account's OIDC subject; undefined for an anonymous visitor. */
export const subjectOf = (account: OidcUser | null | undefined): string | undefined =>
  account?.scopes && !isAnonymous(account) ? account.profile.sub : undefined;

/** A signed-in or anonymous user. The getters are left out when it is serialized to JSON. */
export class SignedUser implements OidcUser {
  readonly id_token: string;
  readonly session_state: string | null;
  readonly access_token: string;
  readonly token_type: string;
  readonly scope: string;
  readonly profile: OidcProfile;
  readonly expires_at: number;
  readonly state: unknown;

  constructor(fields: Fields) {
    this.id_token = fields.id_token;
    this.session_state = fields.session_state ?? null;
    this.access_token = fields.access_token;
    this.token_type = fields.token_type;
    this.scope = fields.scope;
    this.profile = fields.profile;
    this.expires_at = fields.expires_at;
    this.state = fields.state;
  }

  get expired(): boolean {
    return this.expires_at - Math.floor(Date.now() / 1000) <= 0;
  }

  get scopes(): string[] {
    return this.scope.split(' ');
  }
}
