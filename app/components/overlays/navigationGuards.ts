import type { Action, History, Location } from 'history';
import { isLossAccepted } from '#app/helpers/failedImports.ts';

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

class GuardedHistory {
  readonly #history: History;
  readonly #guards: NavigationGuard[] = [];
  #unblock: (() => void) | undefined;

  constructor(history: History) {
    this.#history = history;
  }

  add(guard: NavigationGuard): () => void {
    this.#guards.push(guard);
    this.#block();
    return () => {
      const index = this.#guards.indexOf(guard);
      if (index >= 0) this.#guards.splice(index, 1);
      if (this.#guards.length === 0) this.#removeBlocker();
    };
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
      if ([...this.#guards].reverse().every((guard) => guard(location, action, proceed))) proceed();
    });
  }

  #removeBlocker(): void {
    this.#unblock?.();
    this.#unblock = undefined;
    window.removeEventListener('beforeunload', suppressUnloadPrompt);
  }
}

const guarded = new WeakMap<History, GuardedHistory>();

/** Calls the guard before each navigation; false cancels it. Returns a function that removes the guard. */
export function guardNavigation(history: History, guard: NavigationGuard): () => void {
  const guards = guarded.get(history) ?? new GuardedHistory(history);
  guarded.set(history, guards);
  return guards.add(guard);
}
