import type { OidcUser } from '#app/types/requests.ts';
import type { AppStore } from '#app/types/state.ts';

/**
 * The tabs of a browser share one sign-in. A tab that kept the person of before would call the servers in the name
 * of the next one, and store what belongs to the one with the other's data: it starts again.
 */

const anonymousScope = 'anonymous-token';

/** Whose account it is; nobody's for a visitor. */
export const subjectOf = (account: OidcUser | null | undefined): string | undefined =>
  account?.scopes && !account.scopes.includes(anonymousScope) ? account.profile.sub : undefined;

let ownSubject: string | undefined;

export function setOwnSubject(subject: string | undefined): void {
  ownSubject = subject;
}

export function followOtherTabs({ getState }: AppStore): void {
  window.addEventListener('storage', async ({ key, newValue }) => {
    // A sign-out counts once the visitor after it is stored: until then the server would still know the person.
    if (!key?.startsWith('user:') || !newValue) return;
    const { event, user } = getState();
    const account = await event.requestManagers?.oidcmgr.localUser();
    if (account && user.checked && subjectOf(account) !== ownSubject) window.location.reload();
  });
}
