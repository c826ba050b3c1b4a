/*
 * Turns source files into single scripts that a page can load without modules, each under a fixed
 * path. Vite first hands over the project's root, against which the entries are resolved. The
 * development server then bundles a script when it is requested, while a build emits them all as
 * assets. Both go through the same nested Vite build, which writes nothing to disk.
 */
import { resolve } from 'node:path';
import { build, type Plugin } from 'vite';

export interface ClassicScript {
  /** The source file, relative to the project's root. */
  entry: string;
  /** The global that receives the entry's exports, if it has any. */
  name?: string;
}

async function bundle(fileName: string, entry: string, name = 'exports'): Promise<string> {
  const result = await build({
    configFile: false,
    publicDir: false,
    logLevel: 'warn',
    build: {
      write: false,
      target: 'es2022',
      lib: { entry, name, formats: ['iife'], fileName: () => fileName },
    },
  });
  // Vite returns one output, a list of them or a watcher; only an output has the `output`
  // property.
  const [output] = [result].flat();
  const chunk = output && 'output' in output ? output.output[0] : undefined;
  if (!chunk) throw new Error(`${fileName} was not built`);
  return chunk.code;
}

/** Bundles self-contained scripts for plain script tags, at the same fixed paths in development and in the build. */
export function classicScripts(scripts: Record<string, ClassicScript>): Plugin {
  let root = '';
  const bundleOf = (fileName: string, { entry, name }: ClassicScript) =>
    bundle(fileName, resolve(root, entry), name);
  return {
    name: 'classic-scripts',

    configResolved(config) {
      root = config.root;
    },

    configureServer({ middlewares }) {
      // Holds promises rather than texts, so that simultaneous requests share one bundling.
      const bundles = new Map<string, Promise<string>>();
      middlewares.use((request, response, next) => {
        const fileName = new URL(request.url ?? '/', 'http://localhost').pathname.slice(1);
        // An own key only: a request for `/constructor` must not find an inherited property.
        const script = Object.hasOwn(scripts, fileName) ? scripts[fileName] : undefined;
        if (!script) return next();
        const code = bundles.get(fileName) ?? bundleOf(fileName, script);
        bundles.set(fileName, code);
        code.then((text) => response.setHeader('Content-Type', 'text/javascript').end(text), next);
      });
    },

    async generateBundle() {
      for (const [fileName, script] of Object.entries(scripts)) {
        this.emitFile({ type: 'asset', fileName, source: await bundleOf(fileName, script) });
      }
    },
  };
}
