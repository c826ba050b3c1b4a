import type { CallbackPageConfiguration, PageSettings } from './pageScripts.ts';
import { availableLanguages, getLngCode, pageText } from './pageTexts.ts';

/** The pages that the identity server redirects to. Their scripts are in the library that they load. */

const library = 'assets/scripts/auth-oidc-lib-v1-0.js';

export function renderSigninCallback(lang: string | undefined, config: CallbackPageConfiguration): string {
  const language = getLngCode(lang);
  return page({ page: 'signin', language, config }, label(pageText('userloading', language)));
}

export function renderSigninPopupCallback(
  lang: string | undefined,
  config: CallbackPageConfiguration,
): string {
  const language = getLngCode(lang);
  return page({ page: 'popup', language, config }, label(pageText('userloading', language)));
}

export function renderSigninSilentCallback(
  _lang: string | undefined,
  config: CallbackPageConfiguration,
): string {
  return page({ page: 'silent', language: 'en', config }, 'velmar OIDC callback');
}

export function renderSignedOutFrontChannel(): string {
  return page({ page: 'frontchannel', language: 'en' }, '');
}

export function renderSignedOut(lang?: string): string {
  const language = getLngCode(lang);
  return page({ page: 'signedout', language }, label(pageText('processing', language)));
}

/**
 * For a host that embeds the page and waits for the ID token. It is served next to the app, from any folder.
 */
export function renderSigninResult(): string {
  return page({ page: 'result', language: 'en' }, 'velmar OIDC callback', library);
}

/** Returns the HTML for a callback path, or undefined for any other path. */
export function renderCallbackPage(path: string, config: CallbackPageConfiguration): string | undefined {
  if (path === '/signinresult.html') return renderSigninResult();
  const [, lang, callback = ''] = /^\/oidc\/([\w-]+)\/(.+?)\/?$/.exec(path) ?? [];
  return callbacks[callback]?.(lang, config);
}

/** Keyed by path, relative to "/oidc/{lang}/". */
const callbacks: Record<string, typeof renderSigninCallback | undefined> = {
  'signin/callback': renderSigninCallback,
  'signin/callback/popup': renderSigninPopupCallback,
  'signin/callback/silent': renderSigninSilentCallback,
  'signedout/frontchannel': renderSignedOutFrontChannel,
  signedout: renderSignedOut,
};

/** The pages to generate for a static web server. Other languages get the English pages. */
export const callbackPaths = [
  ...availableLanguages.flatMap((lang) => Object.keys(callbacks).map((path) => `/oidc/${lang}/${path}/`)),
  '/signinresult.html',
];

const styles = `
  body { display: grid; place-items: center; min-height: 100vh; margin: 0; background: #fff; color: #333;
    font: 16px Lato, system-ui, sans-serif; text-transform: uppercase; text-align: center; }
  #icon { display: inline-block; margin-left: 8px; vertical-align: middle; }
  .spinner { width: 16px; height: 16px; border: 2px solid #ccc; border-top-color: #333; border-radius: 50%;
    animation: turn 1s linear infinite; }
  .velmar-checked::before { content: "✓"; }
  @keyframes turn { to { transform: rotate(360deg); } }
`;

function label(text: string): string {
  return `<style>${styles}</style><p><span id="label">${text}</span><span id="icon" class="spinner"></span></p>`;
}

function page(settings: PageSettings, body: string, script = `/${library}`): string {
  // "<" would end the script early.
  const settingsJson = JSON.stringify(settings).replaceAll('<', '\\u003c');
  return `<!doctype html>
<html lang="${settings.language}">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>velmar</title>
</head>
<body>
${body}
${settings.config ? `<script src="${settings.config.startUpScript ?? '/bootstrap'}"></script>` : ''}
<script src="${script}"></script>
<script>AuthOidcLib.runPage(${settingsJson})</script>
</body>
</html>
`;
}
