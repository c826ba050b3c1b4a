import type { History } from 'history';
import { delay } from '#app/helpers/async/delay.ts';

const isAboveFirst = (): boolean => window.history.state?.isBackEntry === true;

/**
 * On the first page that the app has in the browser's history, Back leaves the app, whatever is open. So while
 * something there takes that press, a second entry lies above the page's own. `history` finds the same position in
 * both, and ignores a move between them as long as it is blocked.
 */
export class BackEntry {
  readonly #history: History;
  #isThere: boolean;
  #removal: Promise<void> | undefined;

  /** `onBack` is called when the user has left the entry with Back. */
  constructor(history: History, onBack: () => void) {
    this.#history = history;
    // After a reload with something open.
    this.#isThere = isAboveFirst();
    window.addEventListener('popstate', () => {
      if (!this.#isThere || this.#removal || !this.#hasLeft()) return;
      this.#arrive();
      onBack();
    });
  }

  get isThere(): boolean {
    return this.#isThere;
  }

  /** Adds the entry where it is needed. A phone shell's history is none of the browser's. */
  add(): void {
    const { state } = window.history;
    if (this.#isThere || 'index' in this.#history || state?.idx !== 0) return;
    window.history.pushState({ ...state, isBackEntry: true }, '');
    this.#isThere = true;
  }

  /** `history` has replaced the entry's state. */
  keep(): void {
    if (this.#isThere) window.history.replaceState({ ...window.history.state, isBackEntry: true }, '');
  }

  remove(): Promise<void> {
    this.#removal ??= this.#goBack().finally(() => {
      this.#removal = undefined;
    });
    return this.#removal;
  }

  async #goBack(): Promise<void> {
    if (!isAboveFirst()) return;
    window.history.back();
    // Some browsers hold the event back until every picture has loaded.
    for (let tries = 0; !this.#hasLeft() && tries < 50; tries += 1) await delay(10);
    this.#arrive();
  }

  #hasLeft = (): boolean => window.history.state?.idx === 0 && !isAboveFirst();

  /** The page's own entry takes over the URL, whose query may have changed meanwhile. */
  #arrive(): void {
    this.#isThere = false;
    const { location } = this.#history;
    const state = { usr: location.state, key: location.key, idx: 0 };
    window.history.replaceState(state, '', this.#history.createHref(location));
  }
}
