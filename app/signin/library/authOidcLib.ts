/** The library of the callback pages, and of the web server that answers with them: global `AuthOidcLib`. */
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
