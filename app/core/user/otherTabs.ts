import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { hasGuardedWork } from '#app/helpers/failedImports.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { onPersonFound } from '#app/signin/oidcManager.ts';
import { subjectOf } from '#app/signin/signedUser.ts';
import type { AppStore } from '#app/types/state.ts';
import { reloadLeftPage } from './leftPage.ts';
import { forgetUser, isRememberedUserKey } from './rememberedUser.ts';

/**
 * Browser tabs share one sign-in. A tab that kept the previous user would call the servers with the new user's
 * token and mix up their data, so it reloads when the account changes. Only a visitor who has typed something goes on.
 */

/** Unset until this tab's user check has read the account. */
let own: { subject: string | undefined } | undefined;

export function setOwnSubject(subject: string | undefined): void {
  own = { subject };
}

/** Whether another account than this tab's has signed in, from the prompt that follows a refused session. */
export const isOtherSubject = (subject: string | undefined): boolean =>
  own?.subject !== undefined && own.subject !== subject;

/**
 * A sign-out starts by removing the account, while the server's session is still alive, and ends by removing the
 * remembered user. The anonymous account that follows is no signal to rely on: this tab may be the one to store it.
 */
const mayChangeAccount = ({ key, newValue }: StorageEvent) =>
  newValue ? key?.startsWith('user:') : isRememberedUserKey(key ?? '');

/** `checkUser` is what follows a sign-in in this tab. */
export function followAccountChanges({ dispatch, getState }: AppStore, checkUser: () => Promise<void>): void {
  async function check(): Promise<void> {
    const { eventid, requestManagers } = getState().event;
    const manager = requestManagers?.oidcmgr;
    if (!manager || !own) return;
    const account = await manager.localUser();
    const subject = subjectOf(account);
    if (subject === own.subject) return;
    // Nothing on a visitor's page is another person's, so they go on with what they have typed, signed in.
    if (own.subject === undefined && hasGuardedWork()) {
      setOwnSubject(subject);
      await checkUser().catch((error) => getLogger('Data').error('cannot tell who has signed in', error));
      const name = getState().user.currentUser?.fullname;
      if (name) renderToast(getI18nResource(getState()).translate('login.othertab', { name }));
    } else {
      // This tab may have saved the user's data just after another one had cleared them.
      if (eventid && !subject) forgetUser(eventid);
      dispatch(reloadLeftPage());
    }
  }
  onPersonFound(check);
  window.addEventListener('storage', async (change) => {
    if (mayChangeAccount(change)) await check();
  });
  // Back may restore a page that the browser froze before its user signed out.
  window.addEventListener('pageshow', async ({ persisted }) => {
    if (persisted) await check();
  });
}
