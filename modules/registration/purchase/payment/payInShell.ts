import { appConfig } from '#app/data/requests/apiClient.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { parseQuery } from '#app/helpers/urls/queryString.ts';
import { openInSystemBrowser } from '#app/platform/systemBrowser.ts';
import type { PaymentRedirect } from '../order/orderTypes.ts';

/** The address bar shows whose page asks for a card. No session is kept, because a phone may be shared. */
const options = 'location=yes,toolbar=yes,zoom=no,closebuttoncaption=X,clearcache=yes,clearsessioncache=yes';

/** The page of the website that sends a form (`public/payment.html`). */
function formPage({ url, verb, parameters }: PaymentRedirect, returnUrl: string): string {
  const website = appConfig().clientConfig.callbacksBaseUrl || new URL(returnUrl).origin;
  const form = encodeURIComponent(JSON.stringify({ url, verb, parameters }));
  return `${website.replace(/\/$/, '')}/payment.html#${form}`;
}

/**
 * Lets the buyer pay in the shell's in-app browser: the app would never get its own web view back from the provider.
 * Resolves with the query of the return, which is empty if the buyer has closed the window.
 */
export async function payInShell(redirect: PaymentRedirect, returnUrl: string): Promise<string> {
  const page = formPage(redirect, returnUrl);
  /** The website may have redirected the return to another of its paths. */
  const isReturn = (url: string) => {
    const { host, search } = new URL(url);
    return host === new URL(returnUrl).host && Boolean(parseQuery(search).action);
  };
  try {
    const { browseInApp } = await import('#app/platform/browseInApp.ts');
    const returned = await browseInApp(page, { options, isDone: isReturn });
    return returned ? new URL(returned).search : '';
  } catch (error) {
    getLogger('UI').error('the payment cannot be opened in the app', error);
    openInSystemBrowser(page);
    return '';
  }
}
