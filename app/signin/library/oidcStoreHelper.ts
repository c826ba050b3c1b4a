import { CookieStore, type OidcStoreName, StoreWrapper } from '../oidcStores.ts';

/** The oldest build of the library: a plain script that stores everything in cookies and exports globals. */

const getOidcStore = (name: OidcStoreName) => new StoreWrapper(name, async () => new CookieStore(name));

const page = globalThis as typeof globalThis & { exports?: object };
Object.assign(page.exports ?? page, { getOidcStore });
Object.assign(page, { CookieStore, StoreWrapper });
