import { getLogger } from '#app/helpers/logging.ts';
import type { OidcStore, OidcStoreName } from './oidcStore.ts';

type StoreFactory = (name: OidcStoreName) => Promise<OidcStore>;

let reportInitFailure = (error: unknown): void => getLogger('Oidc').warn('store init', error);

/** For a build of the library that has no logger. */
export function onStoreInitFailure(report: (error: unknown) => void): void {
  reportInitFailure = report;
}

/** Creates its store on first use, and uses the fallback if that fails. */
export class StoreWrapper implements OidcStore {
  readonly #name: OidcStoreName;
  readonly #init: StoreFactory;
  readonly #fallback: StoreFactory | undefined;
  #store: Promise<OidcStore> | undefined;

  constructor(name: OidcStoreName, init: StoreFactory, fallback?: StoreFactory) {
    this.#name = name;
    this.#init = init;
    this.#fallback = fallback;
  }

  async get(key: string) {
    return (await this.#open()).get(key);
  }

  async set(key: string, value: string) {
    return (await this.#open()).set(key, value);
  }

  async remove(key: string) {
    return (await this.#open()).remove(key);
  }

  async getAllKeys() {
    return (await this.#open()).getAllKeys();
  }

  #open(): Promise<OidcStore> {
    this.#store ??= this.#init(this.#name).catch((error) => {
      reportInitFailure(error);
      if (this.#fallback) return this.#fallback(this.#name);
      // The next use tries again.
      this.#store = undefined;
      throw error;
    });
    return this.#store;
  }
}
