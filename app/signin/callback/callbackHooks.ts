/*
 * Runs the last step of a sign-in or sign-out on a callback page and passes the outcome to the
 * caller's callbacks. A sign-in starts at once if the URL has a fragment, and otherwise when a
 * message delivers one. It snapshots both stores, makes an attempt and, if the token failed on its
 * times, measures the clock skew, restores the stores and tries once more. A final failure goes to
 * the error callback first and then, with the store keys and page details, to the platform's log.
 */
import { getLogger } from '#app/helpers/logging.ts';
import { errorToText } from '#app/helpers/texts/errorToText.ts';
import type { OidcStore } from '../oidcStores.ts';
import { timesync } from '../timesync.ts';
import { UserManager } from './userManager.ts';

/** The step of a callback page that processes the response in its URL. */

export type After<T> = (userManager: UserManager) => Promise<T>;

/** The behaviour that differs between the builds of the library. */
export interface LibraryBuild {
  /** Seconds added to the measured clock skew. */
  skewMargin: number;
  /**
   * Receives what the caller's error callback throws, not the sign-in error itself.
   */
  logError(error: unknown): void;
  /** Returns extra context for an error report. */
  describePage(clockSkew: number | undefined): object;
}

export const currentBuild: LibraryBuild = {
  skewMargin: 60,
  logError: (error) => getLogger('Oidc').error('the handler of a failed sign-in failed', error),
  describePage(clockSkew) {
    const { appCodeName, appName, appVersion, cookieEnabled, language, platform, userAgent } = navigator;
    return {
      navigatorinfos: { appCodeName, appName, appVersion, cookieEnabled, language, platform, userAgent },
      localStorageUndefined: !window.localStorage,
      sessionStorageUndefined: !window.sessionStorage,
      clockSkew,
    };
  },
};

const timeout = 5000;
/**
 * Matches the start of the validator's message, so a change of wording there would turn the retry
 * off.
 */
const isClockError = (error: unknown): boolean =>
  error instanceof Error && /^(exp is in the past|iat is in the future)/.test(error.message);

export const createOnSignedIn =
  ({ skewMargin, logError, describePage }: LibraryBuild) =>
  /** Runs once the page's URL contains a response. Failures are reported to the platform. */
  <T>(
    apiUrl: string,
    authorityUrl: string,
    loggingTag: string,
    after: After<T>,
    onSuccess?: (result: T) => void,
    onError?: (error: unknown) => void,
  ): void => {
    // Both attempts work on these two stores; only the skew differs between their managers.
    const { stateStore, userStore } = new UserManager();

    async function run(): Promise<void> {
      // Has to come before the first attempt, which uses up the request state.
      const [states, users] = [await takeSnapshot(stateStore), await takeSnapshot(userStore)];
      let clockSkew: number | undefined;
      // Reads clockSkew when called: undefined on the first attempt, the measured value on the
      // second.
      const attempt = () => after(new UserManager({ stateStore, userStore, clockSkew }));

      const retryWithClockSkew = async (error: unknown) => {
        if (!isClockError(error)) throw error;
        // If the server's time cannot be had, the caller sees the original token error and not the
        // one from the time request.
        const offset = await timesync(authorityUrl, timeout).catch(() => {
          throw error;
        });
        // Converts milliseconds to seconds and adds the margin: an offset of -30000 gives 30 + 60
        // = 90. The sign is dropped because the skew is a tolerance in either direction.
        clockSkew = Math.abs(offset.value) / 1000 + skewMargin;
        await Promise.all([states.restore(), users.restore()]);
        return attempt();
      };

      try {
        // The handler is attached to the first attempt alone, so an error from the second goes
        // straight to the catch below and there is no third.
        const result = await attempt().catch(retryWithClockSkew);
        onSuccess?.(result);
      } catch (error) {
        // An error in the callback must not keep the report from being sent.
        try {
          onError?.(error);
        } catch (failure) {
          logError(failure);
        }
        // Only the keys are reported; the stored values stay in the browser.
        const stores = { states: states.keys, users: users.keys };
        report(apiUrl, loggingTag, { ...describeError(error), ...stores, ...describePage(clockSkew) });
      }
    }

    if (window.location.hash) run();
    else runOnUrlMessage(run);
  };

export const onSignedIn = createOnSignedIn(currentBuild);

/** Clears the user store after the sign-out has been handled. */
export async function onSignedOut<T>(
  userManager: UserManager,
  after: After<T>,
  onSuccess?: (result: T) => void,
  onError?: (error: unknown) => void,
): Promise<void> {
  // The store is emptied only once the handler has succeeded; if it throws, the users remain and
  // the error callback runs.
  try {
    const result = await after(userManager);
    const { userStore } = userManager;
    for (const key of await userStore.getAllKeys()) await userStore.remove(key);
    onSuccess?.(result);
  } catch (error) {
    onError?.(error);
  }
}

/** A same-origin page can post the response URL to this page. */
function runOnUrlMessage(run: () => void): void {
  window.addEventListener('message', ({ origin, data }) => {
    // Other scripts and frames may post messages of any shape, so the data is checked before use.
    if (origin !== window.location.origin || typeof data?.url !== 'string' || !data.url.includes('#')) return;
    window.location.hash = data.url.slice(data.url.indexOf('#'));
    run();
  });
}

/** Request state is single-use, so a retry has to restore it. */
async function takeSnapshot(store: OidcStore) {
  const keys = await store.getAllKeys();
  const entries = await Promise.all(keys.map(async (key) => [key, await store.get(key)] as const));
  return {
    keys,
    // Writes the saved values back under their keys. Keys added since the snapshot are left alone.
    async restore() {
      for (const [key, value] of entries) {
        if (value !== undefined) await store.set(key, value);
      }
    },
  };
}

function describeError(error: unknown): object {
  const { href } = window.location;
  // The query and the fragment can hold the sign-in response, so they are cut off before the URL
  // is reported.
  const page = { href: href.replace(/[?#].*/, ''), now: String(new Date()) };
  if (!error) return { name: 'unknown error', ...page };
  // Object() lets any thrown value be destructured; a thrown string simply has no name or stack.
  const { name, stack, message, description } = Object(error);
  return {
    name,
    stack,
    message: message || description,
    string: String(error),
    json: errorToText(error),
    ...page,
  };
}

function report(apiUrl: string, type: string, details: object): void {
  // Ends the base with exactly one slash, whether or not it was configured with one.
  fetch(`${apiUrl.replace(/\/?$/, '/')}debug/ninja/log`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json;charset=UTF-8' },
    body: JSON.stringify({ type, level: 'error', message: JSON.stringify(details) }),
    // The page may close before the request completes.
    keepalive: true,
  }).catch((error) => getLogger('Oidc').warn('cannot report the failed sign-in', error));
}
