import { OidcManager } from './oidcManager.ts';

/** The app's way to sign-in: `for` gives the manager of an event or a tenant. */
export const oidcmgr = new OidcManager();
