import { OidcManager } from './oidcManager.ts';

/** The root sign-in manager. `for` returns the manager of an event or tenant. */
export const oidcmgr = new OidcManager();
