import type { AppConfig, SplashLook, VisualConfiguration } from '#app/types/config.ts';

/**
 * What the app starts with when its configuration script sets nothing: each record is used whole or not at all.
 * The hosts are reserved names: a build names its platform in its own configuration script.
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
  clientConfig: {
    clientId: 'implicit-front',
    scopes: ['openid', 'profile', 'view-public-data', 'offline_access', 'anonymous-token'],
    authMode: 'connexion',
    responseTypes: ['code', 'id_token', 'token'],
    callbacksBaseUrl: companionUrl,
    execModes: { signin: 'redirect', signout: 'redirect' },
  },
};

export const defaultSplashLook: SplashLook = { backgroundColor: 'black', color: 'white', trads: null };

export const builtInVisualConf: VisualConfiguration = {
  splashscreen: defaultSplashLook,
  global: { statusbar: 'default', allowBackBtn: false, preferredLanguage: null },
};
