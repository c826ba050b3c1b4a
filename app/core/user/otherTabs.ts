import type { OidcUser } from '#app/types/requests.ts';
import type { AppStore } from '#app/types/state.ts';

/**
 * Browser tabs share one sign-in. A tab that kept the previous user would call the servers with the new user's
 * token and mix up their data, so it reloads when the account changes.
 */

const anonymousScope = 'anonymous-token';

/** Returns the account's OIDC subject; undefined for an anonymous visitor. */
export const subjectOf = (account: OidcUser | null | undefined): string | undefined =>
  account?.scopes && !account.scopes.includes(anonymousScope) ? account.profile.sub : undefined;

let ownSubject: string | undefined;

export function setOwnSubject(subject: string | undefined): void {
  ownSubject = subject;
}

export function reloadOnAccountChange({ getState }: AppStore): void {
  window.addEventListener('storage', async ({ key, newValue }) => {
    // React to a sign-out only once the anonymous user is stored: until then the server session is still alive.
    if (!key?.startsWith('user:') || !newValue) return;
    const { event, user } = getState();
    const account = await event.requestManagers?.oidcmgr.localUser();
    if (account && user.checked && subjectOf(account) !== ownSubject) window.location.reload();
  });
}
