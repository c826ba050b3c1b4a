// The configuration script of the local sandbox, which fills in its own origin and the ids of what it shows.
(() => {
  const origin = '%ORIGIN%';

  const config = {
    version: '%VERSION%',
    apiUrl: `${origin}/api/event`,
    frontApiUrl: `${origin}/api/front`,
    authority: `${origin}/identity`,
    authUrl: `${origin}/identity/token`,
    realtime: origin,
    companionUrl: origin,
    poweredByUrl: 'https://www.example.com',
    recaptchaUrl: origin,
    indoorMapStyleHost: 'outdoor-map.example.com',
    clientConfig: {
      clientId: 'implicit-front',
      scopes: ['openid', 'profile', 'view-public-data', 'offline_access', 'anonymous-token'],
      authMode: 'connexion',
      responseTypes: ['code', 'id_token', 'token'],
      // Opened at 127.0.0.1 instead of localhost, the app has its identity server on another site.
      callbacksBaseUrl: location.protocol.startsWith('http') ? location.origin : origin,
      execModes: { signin: 'redirect', signout: 'redirect' },
    },
    senderId: 'sandbox',
    isExhibitorApp: false,
    ...'%STARTUP%',
  };

  // The app's own theme, used until an event provides one.
  const visualconf = {
    primaryColor: '#0a5d8f',
    splashscreen: { backgroundColor: '#0a5d8f', color: '#ffffff' },
    global: { statusbar: 'default', allowBackBtn: false, preferredLanguage: null },
  };

  window.velmar = { config, visualconf };
})();
