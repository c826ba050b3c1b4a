import type { Plugin } from 'vite';
import { callbackPaths, renderCallbackPage } from '../callback/callbackPages.ts';

const library = (file: string, name: string) => ({ entry: `app/signin/library/${file}`, name });

/** The scripts that the callback pages load, by their path in the build. */
export const signInLibraries = {
  'assets/scripts/auth-oidc-lib-v1-0.js': library('authOidcLib.ts', 'AuthOidcLib'),
  'assets/scripts/auth-oidc-lib.js': library('previousAuthOidcLib.ts', 'AuthOidcLib'),
  'assets/scripts/oidc-store-helper.js': library('oidcStoreHelper.ts', 'OidcStoreHelper'),
};

/** The URLs come from the site's configuration script. */
const config = { apiUrl: '', authority: '', loggingTag: 'companion', startUpScript: '/config.js' };

/** Serves the sign-in callback pages in development, and emits them in the build. */
export function signInPages(): Plugin {
  return {
    name: 'sign-in-pages',

    configureServer({ middlewares }) {
      middlewares.use((request, response, next) => {
        const page = renderCallbackPage(new URL(request.url ?? '/', 'http://localhost').pathname, config);
        if (page === undefined) next();
        else response.setHeader('Content-Type', 'text/html').end(page);
      });
    },

    generateBundle() {
      for (const path of callbackPaths) {
        const fileName = path.slice(1).replace(/\/$/, '/index.html');
        this.emitFile({ type: 'asset', fileName, source: renderCallbackPage(path, config) ?? '' });
      }
    },
  };
}
