import { CookieStore, type OidcStoreName, StoreWrapper } from '../oidcStores.ts';

/** The library's first form: a plain page script that keeps everything in cookies and publishes globals. */

const getOidcStore = (name: OidcStoreName) => new StoreWrapper(name, async () => new CookieStore(name));

const page = globalThis as typeof globalThis & { exports?: object };
Object.assign(page.exports ?? page, { getOidcStore });
Object.assign(page, { CookieStore, StoreWrapper });
