import { closeDatabases } from '#app/data/storage/browserDatabaseAdapter.ts';
import { acceptLoss } from '#app/helpers/failedImports.ts';
import { clearPersonalTabKeys } from '#app/helpers/storage/keyValueStorage.ts';
import { isOnline, onOnline } from '#app/platform/network.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { AppThunk } from '#app/types/state.ts';
import { startSplashStep } from '../splash/splashStep.ts';

/** The page that a user has left by signing out reloads, so that nothing of theirs stays on it. */

/** In milliseconds. */
const timeout = 5000;

const isReachable = (): Promise<boolean> =>
  fetch(window.location.href, { method: 'HEAD', signal: AbortSignal.timeout(timeout) }).then(
    ({ ok }) => ok,
    () => false,
  );

/** Without its web server, a browser would show an error page instead: until it responds, the splash covers the page. */
const coverUntilReachable = (): AppThunk => (dispatch) => {
  const onRetry = async () => {
    if (await isReachable()) window.location.reload();
  };
  startSplashStep(dispatch, 'signout', { onRetry }).fail('logout.unfinished');
  onOnline(onRetry);
};

/** What still runs in the page must not store the user's data again, and no unsaved form may keep it open. */
function stopStoring(): void {
  acceptLoss();
  clearPersonalTabKeys();
  closeDatabases();
}

export const reloadLeftPage = (): AppThunk => (dispatch) => {
  stopStoring();
  if (isInShell() || isOnline()) window.location.reload();
  else dispatch(coverUntilReachable());
};

/** For when a request has just failed: a device can have a network that leads nowhere. */
export const reloadLeftPageIfReachable = (): AppThunk<Promise<void>> => async (dispatch) => {
  stopStoring();
  if (isInShell() || (await isReachable())) window.location.reload();
  else dispatch(coverUntilReachable());
};
