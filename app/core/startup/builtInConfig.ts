import type { AppConfig, SplashTheme, VisualConfiguration } from '#app/types/config.ts';

/**
 * Defaults for when the configuration script sets nothing; each object is used whole, never merged. The hosts are
 * placeholders: each build sets its own in its configuration script.
 */
const companionUrl = 'https://companion.example.com';
const authority = 'https://identity.example.com';

export const builtInConfig: AppConfig = {
  version: '2019-11-14T12:56:00.787Z',
  apiUrl: 'https://api.example.com',
  frontApiUrl: 'https://front.example.com',
  authority,
  authUrl: `${authority}/connect/token`,
  realtime: 'https://realtime.example.com',
  companionUrl,
  poweredByUrl: 'https://www.example.com',
  clientConfig: {
    clientId: 'implicit-front',
    scopes: ['openid', 'profile', 'view-public-data', 'offline_access', 'anonymous-token'],
    authMode: 'connexion',
    responseTypes: ['code', 'id_token', 'token'],
    callbacksBaseUrl: companionUrl,
    execModes: { signin: 'redirect', signout: 'redirect' },
  },
};

export const defaultSplashTheme: SplashTheme = { backgroundColor: 'black', color: 'white', trads: null };

export const builtInVisualConf: VisualConfiguration = {
  splashscreen: defaultSplashTheme,
  global: { statusbar: 'default', allowBackBtn: false, preferredLanguage: null },
};
