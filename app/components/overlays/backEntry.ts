import { createBrowserHistory, type History } from 'history';

/** What the browser stores with an entry: the position that `history` gives it, and what the second entry needs. */
interface EntryState {
  idx?: number;
  isBackEntry?: boolean | undefined;
  /** The page's own entry has an older URL. */
  isNewer?: boolean;
}

/**
 * On the first page that the app has in the browser's history, Back leaves the app, whatever is open. So when
 * something opens there that takes that press, a second entry is added above the page's own. For `history`, both are
 * one.
 *
 * The entry stays after that has closed: going back to remove it would cancel a reload or a link that the user has
 * begun meanwhile. What opens next uses it again, the next page takes its place, and Back passes over it.
 */
export class BackEntry {
  readonly history: History;
  #state: EntryState = window.history.state ?? {};

  /** `onBack` is called when the user has left the entry with Back. */
  constructor(onBack: () => void) {
    // Added before the listener of `history`, which must not see a move between the two.
    window.addEventListener('popstate', (event) => {
      const left = this.#state;
      this.#state = window.history.state ?? {};
      const { idx, isBackEntry } = this.#state;
      if (idx !== 0 || left.idx !== 0 || isBackEntry === left.isBackEntry) return;
      event.stopImmediatePropagation();
      const url = this.history.createHref(this.history.location);
      this.#write('replaceState', { ...left, isBackEntry, isNewer: false }, url);
      if (isBackEntry) window.history.forward();
      else onBack();
    });
    this.history = createBrowserHistory({ window: this.#windowOfHistory() });
  }

  /** Adds the entry where it is needed. */
  add(): void {
    if (this.#state.idx === 0 && !this.#state.isBackEntry)
      this.#write('pushState', { ...this.#state, isBackEntry: true });
  }

  #write(way: 'pushState' | 'replaceState', state: EntryState, url?: string | URL | null): void {
    window.history[way](state, '', url);
    this.#state = state;
  }

  #windowOfHistory(): Window {
    const { location, history: entries } = window;
    const history: Pick<typeof entries, 'state' | 'go' | 'pushState' | 'replaceState'> = {
      get state() {
        return entries.state;
      },
      go: (delta) => entries.go(delta),
      pushState: (state, _title, url) => {
        const { isBackEntry, isNewer } = this.#state;
        this.#write(isBackEntry && !isNewer ? 'replaceState' : 'pushState', state, url);
      },
      replaceState: (state, _title, url) => {
        const { isBackEntry } = this.#state;
        this.#write('replaceState', { ...state, isBackEntry, isNewer: isBackEntry }, url);
      },
    };
    const addEventListener = window.addEventListener.bind(window);
    const removeEventListener = window.removeEventListener.bind(window);
    return { location, history, addEventListener, removeEventListener } as unknown as Window;
  }
}
