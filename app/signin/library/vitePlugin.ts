import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';
import { callbackPaths, renderCallbackPage } from '../callback/callbackPages.ts';

const libraries: Record<string, { entry: string; name: string }> = {
  'assets/scripts/auth-oidc-lib-v1-0.js': { entry: './authOidcLib.ts', name: 'AuthOidcLib' },
  'assets/scripts/auth-oidc-lib.js': { entry: './previousAuthOidcLib.ts', name: 'AuthOidcLib' },
  'assets/scripts/oidc-store-helper.js': { entry: './oidcStoreHelper.ts', name: 'OidcStoreHelper' },
};

/** The URLs come from the site's configuration script. */
const config = { apiUrl: '', authority: '', loggingTag: 'companion', startUpScript: '/config.js' };

async function bundle(fileName: string): Promise<string> {
  const { entry, name } = libraries[fileName] ?? {};
  const { build } = await import('vite');
  const result = await build({
    configFile: false,
    publicDir: false,
    logLevel: 'warn',
    build: {
      write: false,
      target: 'es2022',
      lib: {
        entry: fileURLToPath(new URL(entry ?? '', import.meta.url)),
        name,
        formats: ['iife'],
        fileName: () => fileName,
      },
    },
  });
  const [output] = [result].flat();
  const chunk = output && 'output' in output ? output.output[0] : undefined;
  if (!chunk) throw new Error(`${fileName} was not built`);
  return chunk.code;
}

/** Serves the sign-in callback pages in development, and emits them with their scripts in the build. */
export function signInPages(): Plugin {
  const bundles = new Map<string, Promise<string>>();
  return {
    name: 'sign-in-pages',

    configureServer({ middlewares }) {
      middlewares.use(async (request, response, next) => {
        const path = new URL(request.url ?? '/', 'http://localhost').pathname;
        const page = renderCallbackPage(path, config);
        const fileName = path.slice(1);
        if (page !== undefined) return response.setHeader('Content-Type', 'text/html').end(page);
        if (!libraries[fileName]) return next();
        const script = bundles.get(fileName) ?? bundle(fileName);
        bundles.set(fileName, script);
        script.then((code) => response.setHeader('Content-Type', 'text/javascript').end(code), next);
      });
    },

    async generateBundle() {
      for (const fileName of Object.keys(libraries)) {
        this.emitFile({ type: 'asset', fileName, source: await bundle(fileName) });
      }
      for (const path of callbackPaths) {
        const fileName = path.slice(1).replace(/\/$/, '/index.html');
        this.emitFile({ type: 'asset', fileName, source: renderCallbackPage(path, config) ?? '' });
      }
    },
  };
}
