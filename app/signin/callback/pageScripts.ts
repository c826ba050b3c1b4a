import { onSignedIn, onSignedOut } from './callbackHooks.ts';
import { type PageLanguage, pageText } from './pageTexts.ts';
import { UserManager } from './userManager.ts';

/** What the callback pages do once they have loaded. */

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
  /** Address of the identity server, by whose clock tokens are judged. */
  authority: string;
  /** Names the site in the reports. */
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

/** The site's own configuration counts before what its server wrote into the page. */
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
      ({ state }) => goBack(state),
      () => finish(pageText('erroroccured', language)),
    );
  },

  popup(_language, { apiUrl, authority, loggingTag }) {
    onSignedIn(apiUrl, authority, loggingTag, (userManager) => userManager.handBack());
  },

  silent(_language, { apiUrl, authority, loggingTag }) {
    onSignedIn(
      apiUrl,
      authority,
      loggingTag,
      (userManager) => userManager.handBack(),
      undefined,
      (error) => console.error('IFRAME signin/callback/silent', error),
    );
  },

  frontchannel() {
    onSignedOut(
      new UserManager(),
      (userManager) => userManager.handBack(),
      undefined,
      (error) => console.error('err', error),
    );
  },

  async signedout(language) {
    try {
      const { state } = await new UserManager().signoutRedirectCallback();
      if (!goBack(state) && Object(state).close === true) window.close();
      finish(pageText('logoutsucceed', language));
    } catch (error) {
      console.error(error);
      finish(pageText('erroroccured', language));
    }
  },

  async result() {
    const { id_token } = await new UserManager().signinRedirectCallback();
    window.oidc_result = id_token;
    window.on_oidc_result?.(id_token);
  },
} satisfies Record<string, PageScript>;

/** To the page that the flow was started with, if it named one. */
function goBack(state: unknown): boolean {
  const { redirectUrl } = Object(state) as { redirectUrl?: unknown };
  if (typeof redirectUrl !== 'string') return false;
  window.location.replace(redirectUrl);
  return true;
}

function finish(text: string): void {
  const [label, icon] = ['label', 'icon'].map((id) => document.getElementById(id));
  if (label) label.textContent = `${text}\u00a0`;
  if (icon) icon.className = 'velmar-checked';
}
