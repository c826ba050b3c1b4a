/** The global `AuthOidcLib`, used by the callback pages and by the web server that renders them. */
export { onSignedIn, onSignedOut } from '../callback/callbackHooks.ts';
export {
  renderSignedOut,
  renderSignedOutFrontChannel,
  renderSigninCallback,
  renderSigninPopupCallback,
  renderSigninSilentCallback,
} from '../callback/callbackPages.ts';
export { runPage } from '../callback/pageScripts.ts';
export { getLngCode } from '../callback/pageTexts.ts';
export { UserManager } from '../callback/userManager.ts';
export { getOidcStore } from '../oidcStores.ts';
