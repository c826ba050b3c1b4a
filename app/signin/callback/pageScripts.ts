import { onSignedIn, onSignedOut } from './callbackHooks.ts';
import { type PageLanguage, pageText } from './pageTexts.ts';
import { UserManager } from './userManager.ts';

/** The scripts that the callback pages run on load. */

declare global {
  interface Window {
    oidc_result?: string;
    /** Set by a host that embeds the result page. */
    on_oidc_result?: (idToken: string) => void;
  }
}

export interface CallbackPageConfiguration {
  /** Where failures are reported. */
  apiUrl: string;
  /** URL of the identity server, whose clock is the reference for token times. */
  authority: string;
  /** Identifies the site in error reports. */
  loggingTag: string;
  /** The site's script that sets the configuration global; "/bootstrap" when not given. */
  startUpScript?: string;
}

export interface PageSettings {
  page: keyof typeof pages;
  language: PageLanguage;
  config?: CallbackPageConfiguration;
}

export function runPage({ page, language, config }: PageSettings): void {
  pages[page](language, { apiUrl: '', authority: '', loggingTag: '', ...config, ...siteConfiguration() });
}

/** The site's configuration takes precedence over the values rendered into the page. */
function siteConfiguration(): Partial<CallbackPageConfiguration> {
  const { apiUrl, authority } = window.velmar?.config ?? {};
  return { ...(apiUrl && { apiUrl }), ...(authority && { authority }) };
}

type PageScript = (language: PageLanguage, config: CallbackPageConfiguration) => void;

const pages = {
  signin(language, { apiUrl, authority, loggingTag }) {
    onSignedIn(
      apiUrl,
      authority,
      loggingTag,
      (userManager) => userManager.signinRedirectCallback(),
      ({ state }) => redirectBack(state),
      () => showResult(pageText('erroroccured', language)),
    );
  },

  popup(_language, { apiUrl, authority, loggingTag }) {
    onSignedIn(apiUrl, authority, loggingTag, (userManager) => userManager.postUrlToOpener());
  },

  silent(_language, { apiUrl, authority, loggingTag }) {
    onSignedIn(
      apiUrl,
      authority,
      loggingTag,
      (userManager) => userManager.postUrlToOpener(),
      undefined,
      (error) => console.error('IFRAME signin/callback/silent', error),
    );
  },

  frontchannel() {
    onSignedOut(
      new UserManager(),
      (userManager) => userManager.postUrlToOpener(),
      undefined,
      (error) => console.error('err', error),
    );
  },

  async signedout(language) {
    try {
      const { state } = await new UserManager().signoutRedirectCallback();
      if (!redirectBack(state) && Object(state).close === true) window.close();
      showResult(pageText('logoutsucceed', language));
    } catch (error) {
      console.error(error);
      showResult(pageText('erroroccured', language));
    }
  },

  async result() {
    const { id_token } = await new UserManager().signinRedirectCallback();
    window.oidc_result = id_token;
    window.on_oidc_result?.(id_token);
  },
} satisfies Record<string, PageScript>;

/** Redirects to the `redirectUrl` in the state, if any, and returns whether it did. */
function redirectBack(state: unknown): boolean {
  const { redirectUrl } = Object(state) as { redirectUrl?: unknown };
  if (typeof redirectUrl !== 'string') return false;
  window.location.replace(redirectUrl);
  return true;
}

function showResult(text: string): void {
  const [label, icon] = ['label', 'icon'].map((id) => document.getElementById(id));
  if (label) label.textContent = `${text}\u00a0`;
  if (icon) icon.className = 'velmar-checked';
}
