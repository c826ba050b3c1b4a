import type { Action, History, Location } from 'history';

/**
 * Those who may stop a navigation: what is open on the screen, a form with unsaved answers. The history itself
 * calls all its blockers for one attempt, and each that lets it pass repeats the navigation; so one blocker stands
 * for all guards, and asks the last one first.
 */

export type NavigationGuard = (location: Location, action: Action) => boolean;

// The history makes the browser ask before the page is left for good, as if an open popover were unsaved work.
const keepQuiet = (event: Event) => event.stopImmediatePropagation();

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
      if (this.#guards.length === 0) this.#lift();
    };
  }

  #block(): void {
    if (this.#unblock || this.#guards.length === 0) return;
    window.addEventListener('beforeunload', keepQuiet);
    this.#unblock = this.#history.block(({ location, action, retry }) => {
      const mayGoOn = [...this.#guards].reverse().every((guard) => guard(location, action));
      if (!mayGoOn) return;
      this.#lift();
      // A browser goes back a moment later: the guards must not meet the same navigation again.
      const end = this.#history.listen(() => {
        end();
        this.#block();
      });
      retry();
    });
  }

  #lift(): void {
    this.#unblock?.();
    this.#unblock = undefined;
    window.removeEventListener('beforeunload', keepQuiet);
  }
}

const guarded = new WeakMap<History, GuardedHistory>();

/** Asks the guard before each navigation; it answers whether the navigation may go on. Gives the way out. */
export function guardNavigation(history: History, guard: NavigationGuard): () => void {
  const guards = guarded.get(history) ?? new GuardedHistory(history);
  guarded.set(history, guards);
  return guards.add(guard);
}
