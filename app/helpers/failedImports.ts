import { getLogger } from './logging.ts';
import { appFile } from './urls/appFile.ts';
import { isSamePage } from './urls/samePage.ts';

/**
 * Reloads the page when a file of the app is missing and only a reload can bring it. After an update the files of the
 * former build are gone. And older browsers remember a failed import until the page reloads, so that no retry helps.
 */

const probeTimeout = 5000;
/** How long after a tap an import still counts as asked for by it, in milliseconds. */
const tapWindow = 10_000;
/** In the session's storage: the build that this tab has already left for a newer one. */
const leftBuildKey = 'leftbuild';

/** The entry's script, which holds this file. */
const ownEntry = import.meta.url.replace(/^.*\/|\?.*$/g, '');

/** When each import has last failed, by its error's message. */
const failures = new Map<string, number>();
let tappedAt = Number.NEGATIVE_INFINITY;
/** The path on which the user has last typed. The text may belong to a step that is no longer rendered. */
let typedOn: string | undefined;
let acceptsLoss = () => true;
let hasAcceptedLoss = false;

/** Sets the question to ask before a reload that may lose typed text. It returns whether the user agrees. */
export function askBeforeReload(ask: () => boolean): void {
  acceptsLoss = ask;
}

/** Whether a reload may lose text: the user has agreed to it, or has signed out. The browser need not ask as well. */
export const isLossAccepted = (): boolean => hasAcceptedLoss;

/** For a page on which nothing of its user may stay. */
export function acceptLoss(): void {
  hasAcceptedLoss = true;
}

/** Asks the guards of forms and drafts, as a real reload would. On an iPhone the browser shows no such prompt. */
export const hasGuardedWork = (): boolean =>
  !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));

const mayLoseText = () =>
  (typedOn !== undefined && isSamePage(typedOn, window.location.pathname)) || hasGuardedWork();

async function fetchFile(path: string): Promise<string> {
  const response = await fetch(appFile(path), {
    cache: 'no-store',
    signal: AbortSignal.timeout(probeTimeout),
  });
  if (!response.ok) throw new Error(`${path} responds with status ${response.status}`);
  return response.text();
}

/**
 * The entry's script that a reload would start, or undefined when it would fail: the app that is open is then better
 * than none.
 */
async function findEntry(): Promise<string | undefined> {
  try {
    const entry = /src="[./]*(assets\/[^"]+\.js)"/.exec(await fetchFile('index.html'))?.[1];
    if (entry) await fetchFile(entry);
    return entry;
  } catch {
    return undefined;
  }
}

/** Whether the entry is of a newer build. Only once for each build, so that a tab never reloads in circles. */
function isUpdate(entry: string): boolean {
  if (entry.includes(ownEntry) || sessionStorage.getItem(leftBuildKey) === ownEntry) return false;
  sessionStorage.setItem(leftBuildKey, ownEntry);
  return true;
}

async function reloadIfUseful(isRetry: boolean): Promise<void> {
  if (!isRetry && mayLoseText()) return;
  const entry = await findEntry();
  if (!entry || !(isRetry || isUpdate(entry))) return;
  if (mayLoseText()) {
    // Something may have been typed while the server was asked.
    if (!isRetry || !acceptsLoss()) return;
    acceptLoss();
  }
  getLogger('Routing').info('the page reloads, because a file of the app is missing');
  window.location.reload();
}

/**
 * After an update, the page reloads at the first import that fails, unless the user has typed something. Otherwise it
 * reloads when the user has tapped again and the import fails again, and asks before that loses a text.
 */
export function watchFailedImports(): void {
  const options = { capture: true, passive: true };
  const onTap = () => {
    tappedAt = performance.now();
  };
  const onInput = ({ target }: Event) => {
    if ((target as HTMLInputElement).type !== 'search') typedOn = window.location.pathname;
  };
  window.addEventListener('click', onTap, options);
  window.addEventListener('input', onInput, options);
  // The bundler raises this event for every dynamic import that fails.
  window.addEventListener('vite:preloadError', ({ payload }) => {
    const now = performance.now();
    const failedAt = failures.get(payload.message) ?? now;
    failures.set(payload.message, now);
    reloadIfUseful(failedAt < tappedAt && now - tappedAt < tapWindow);
  });
}
