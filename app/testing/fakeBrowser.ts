import { AsyncLocalStorage } from 'node:async_hooks';
import { vi } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';

/**
 * Browser tabs in one process. Code started through a tab sees that tab's `localStorage`, Web Locks and `fetch`, and the
 * device's clock, also after an await or a timer. As in a real browser, a tab sees the writes of the others late.
 */

const currentTab = new AsyncLocalStorage<FakeTab>();

const never = () => new Promise<never>(() => {});

const sizeOf = (entries: Map<string, string>) =>
  [...entries].reduce((size, [key, text]) => size + key.length + text.length, 0);

interface HeldLock {
  name: string;
  tab: FakeTab;
  released: Promise<void>;
  release(): void;
}

export class FakeBrowser {
  readonly tabs = new Set<FakeTab>();
  /** Local storage with every write applied. */
  readonly stored = new Map<string, string>();
  readonly locks = new Set<HeldLock>();
  quota = Number.POSITIVE_INFINITY;
  /** How far the device's clock is ahead, in milliseconds. */
  clockOffset = 0;

  constructor(send: (tab: FakeTab, url: string, init: RequestInit) => Promise<Response>) {
    const ofTab = (part: 'storage' | 'locks') =>
      new Proxy({}, { get: (_target, name) => Reflect.get(currentTab.getStore()?.[part] ?? {}, name) });
    vi.stubGlobal('localStorage', ofTab('storage'));
    vi.stubGlobal('navigator', { locks: ofTab('locks') });
    const RealDate = Date;
    const now = () => RealDate.now() + (currentTab.getStore() ? this.clockOffset : 0);
    const deviceDate = new Proxy(RealDate, {
      construct: (_target, args) => Reflect.construct(RealDate, args.length > 0 ? args : [now()]),
      get: (target, name) => (name === 'now' ? now : Reflect.get(target, name)),
    });
    vi.stubGlobal('Date', deviceDate);
    vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
      const tab = currentTab.getStore();
      if (!tab?.isOpen) return never();
      const response = await send(tab, url, init);
      return tab.isOpen ? response : never();
    });
  }

  /** Lets every tab see all writes so far. */
  propagateWrites(): void {
    for (const tab of this.tabs) tab.view = new Map(this.stored);
  }

  /** From now on, local storage refuses to grow. */
  fillStorage(): void {
    this.quota = sizeOf(this.stored);
  }
}

export class FakeTab {
  view: Map<string, string>;
  readonly storage;
  readonly locks;
  readonly #browser: FakeBrowser;

  constructor(browser: FakeBrowser) {
    this.#browser = browser;
    this.view = new Map(browser.stored);
    browser.tabs.add(this);
    const copies = () => (this.isOpen ? [this.view, browser.stored] : []);
    const keys = () => [...this.view.keys()];
    this.storage = {
      getItem: (key: string) => this.view.get(key) ?? null,
      setItem(key: string, text: string) {
        if (sizeOf(new Map(browser.stored).set(key, text)) > browser.quota)
          throw new Error('QuotaExceededError');
        for (const copy of copies()) copy.set(key, text);
      },
      removeItem(key: string) {
        for (const copy of copies()) copy.delete(key);
      },
      key: (index: number) => keys()[index] ?? null,
      get length() {
        return keys().length;
      },
    };
    this.locks = {
      request: (name: string, ...rest: unknown[]) => this.#withLock(name, rest.at(-1) as () => unknown),
      query: async () => ({ held: [...browser.locks] }),
    };
  }

  get isOpen(): boolean {
    return this.#browser.tabs.has(this);
  }

  run<T>(task: () => T): T {
    return currentTab.run(this, task);
  }

  /** Work still pending in the tab has no effect any more. */
  kill(): void {
    this.#browser.tabs.delete(this);
    for (const lock of this.#browser.locks) if (lock.tab === this) lock.release();
  }

  async #withLock(name: string, task: () => unknown): Promise<unknown> {
    const { locks } = this.#browser;
    const holder = () => [...locks].find((lock) => lock.name === name);
    while (holder()) await holder()?.released;
    if (!this.isOpen) return never();
    const { promise: released, resolve } = withResolvers<void>();
    const release = () => {
      locks.delete(lock);
      resolve();
    };
    const lock = { name, tab: this, released, release };
    locks.add(lock);
    return Promise.resolve().then(task).finally(release);
  }
}
