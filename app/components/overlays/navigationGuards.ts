import type { Action, History, Location } from 'history';
import { delay } from '#app/helpers/async/delay.ts';
import { isLossAccepted } from '#app/helpers/failedImports.ts';
import { BackEntry } from './backEntry.ts';

/**
 * Guards that can cancel a navigation, such as open overlays and unsaved forms. `history` calls all its blockers
 * for one attempt, and each blocker that allows it retries the navigation. So a single blocker is registered for
 * all guards, and it calls the newest guard first.
 */

/** Returns whether the navigation may proceed. A guard that has to ask first refuses, and may call `proceed` later. */
export type NavigationGuard = (location: Location, action: Action, proceed: () => void) => boolean;

/** Whether only the page's query is replaced, as a list does after a search. No overlay should close for it. */
export const replacesQuery = (from: { pathname: string }, to: Location, action: Action): boolean =>
  action === 'REPLACE' && to.pathname === from.pathname;

const unloadPrompts = new Set<(event: Event) => void>();

/**
 * `history` adds a beforeunload prompt while blocked. Suppress it: an open popover is not unsaved work. That
 * stops every later listener (on `window`, Chromium does not run capturing ones first), so ours are called here.
 */
function suppressUnloadPrompt(event: Event): void {
  for (const prompt of unloadPrompts) prompt(event);
  event.stopImmediatePropagation();
}

/** Makes the browser ask before a reload or the closing of the tab. Returns a function that removes the guard. */
export function guardUnload(hasUnsavedWork: () => boolean): () => void {
  function prompt(event: Event) {
    if (!isLossAccepted() && hasUnsavedWork()) event.preventDefault();
  }
  unloadPrompts.add(prompt);
  window.addEventListener('beforeunload', prompt);
  return () => {
    unloadPrompts.delete(prompt);
    window.removeEventListener('beforeunload', prompt);
  };
}

interface GuardOptions {
  /** The guard answers Back by closing or turning something, also where Back would leave the app. */
  takesBack?: boolean | undefined;
}

class GuardedHistory {
  readonly #history: History;
  readonly #backEntry: BackEntry | undefined;
  readonly #guards: { guard: NavigationGuard; takesBack: boolean | undefined }[] = [];
  #unblock: (() => void) | undefined;

  constructor(history: History, backEntry?: BackEntry) {
    this.#history = history;
    this.#backEntry = backEntry;
  }

  add(guard: NavigationGuard, { takesBack }: GuardOptions): () => void {
    const entry = { guard, takesBack };
    this.#guards.push(entry);
    if (takesBack) this.#backEntry?.add();
    this.#block();
    return () => {
      const index = this.#guards.indexOf(entry);
      if (index >= 0) this.#guards.splice(index, 1);
      if (this.#guards.length === 0) this.#removeBlocker();
    };
  }

  /** The user has left the entry that was added for Back. */
  async handleBack(): Promise<void> {
    const leave = () => window.history.back();
    if (this.#allows(this.#history.location, 'POP' as Action, leave)) return leave();
    // What is still open once it could close takes the next press too.
    await delay(50);
    if (this.#guards.some(({ takesBack }) => takesBack)) this.#backEntry?.add();
  }

  #allows(...attempt: Parameters<NavigationGuard>): boolean {
    return [...this.#guards].reverse().every(({ guard }) => guard(...attempt));
  }

  #block(): void {
    if (this.#unblock || this.#guards.length === 0) return;
    window.addEventListener('beforeunload', suppressUnloadPrompt);
    this.#unblock = this.#history.block(({ location, action, retry }) => {
      const proceed = () => {
        this.#removeBlocker();
        // Browsers go back asynchronously: block again only afterwards, or the guards would see this navigation
        // twice.
        const end = this.#history.listen(() => {
          end();
          this.#block();
        });
        retry();
      };
      if (this.#allows(location, action, proceed)) proceed();
    });
  }

  #removeBlocker(): void {
    this.#unblock?.();
    this.#unblock = undefined;
    window.removeEventListener('beforeunload', suppressUnloadPrompt);
  }
}

const guarded = new WeakMap<History, GuardedHistory>();

/** The browser's history, where Back closes what is open on the first page too. */
export function createGuardedHistory(): History {
  const backEntry = new BackEntry(() => guards.handleBack());
  const { history } = backEntry;
  const guards = new GuardedHistory(history, backEntry);
  guarded.set(history, guards);
  return history;
}

/** Calls the guard before each navigation; false cancels it. Returns a function that removes the guard. */
export function guardNavigation(
  history: History,
  guard: NavigationGuard,
  options: GuardOptions = {},
): () => void {
  const guards = guarded.get(history) ?? new GuardedHistory(history);
  guarded.set(history, guards);
  return guards.add(guard, options);
}
