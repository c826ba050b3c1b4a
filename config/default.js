/**
 * The configuration script of a build: it loads before the app and can be exchanged without building again.
 * Copy it, name the platform's hosts and choose what the app opens:
 *   startupEventId (with startupCustomerId, startupTenantId)      one fixed event
 *   startupWebsiteId and startupCustomerId (with startupTenantId) a root website that lists its events
 *   none of them                                                  any event, by its name in the URL
 */
(() => {
  const companionUrl = 'https://companion.example.com';
  // The identity server sends the browser back to the companion's own host. It must allow these URLs, or no event opens:
  //   redirect URIs             https://companion.example.com/oidc/en/signin/callback/silent/
  //                             https://companion.example.com/oidc/en/signin/callback/popup/
  //   post-logout redirect URI  https://companion.example.com/oidc/en/signedout/frontchannel/
  // and the same with each other language of your events in place of "en".
  const callbacksOnCompanion = true;

  const config = {
    apiUrl: 'https://api.example.com',
    frontApiUrl: 'https://front.example.com',
    authority: 'https://identity.example.com',
    authUrl: 'https://identity.example.com/connect/token',
    realtime: 'https://realtime.example.com',
    companionUrl,
    // Where the credit "Powered by" leads.
    poweredByUrl: 'https://www.example.com',
    // The host of the links in badges' QR codes: "http://badge.example.com/e/<event>/<badge>".
    shortLinkHost: 'badge.example.com',
    // What the mentions and hashtags of tweets link to.
    tweetSiteUrl: 'https://twitter.com',
    // The key of Application Insights; empty for none.
    appinsight: '',
    recaptchaUrl: 'https://recaptcha.example.com',
    indoorMapStyleHost: 'outdoor-map.example.com',
    senderId: '',
    clientConfig: {
      clientId: 'implicit-front',
      scopes: ['openid', 'profile', 'view-public-data', 'offline_access', 'anonymous-token'],
      authMode: 'connexion',
      responseTypes: ['code', 'id_token', 'token'],
      execModes: { signin: 'redirect', signout: 'redirect' },
    },
  };
  if (callbacksOnCompanion && companionUrl) {
    config.clientConfig.callbacksBaseUrl = companionUrl;
  }
  config.isExhibitorApp = false;

  const visualconf = {};
  visualconf.splashscreen ??= {};
  visualconf.global ??= { statusbar: 'default', allowBackBtn: false, preferredLanguage: null };
  visualconf.splashscreen.backgroundColor ??= '#16181d';
  visualconf.splashscreen.color ??= '#ffffff';

  window.velmar = { config, visualconf };
})();
