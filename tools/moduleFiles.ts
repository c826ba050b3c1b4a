import type { Plugin } from 'vite';
import { prefetchedFiles } from '../app/pages/loading/prefetchedFiles.ts';
import { filesAtStart, filesOf } from './startupFiles.ts';

/** The interface's texts and the date locales are listed with their folder, as "texts/fr.json" and "locale/fr.js". */
const nameOf = (source: string): string | undefined =>
  /([^/\\]+)\.tsx?$/.exec(source)?.[1] ?? /\b(texts\/[\w-]+\.json|locale\/[\w-]+\.js)\b/.exec(source)?.[1];

/**
 * Writes the files that each on-demand chunk needs beyond the start-up files, by the name of its source file, and names
 * that list in a meta element of index.html. The app reads it to prefetch modules (`prefetchModules.ts`).
 */
export const moduleFiles = (): Plugin => ({
  name: 'module-files',
  generateBundle: {
    // After the style sheets and the page have their final form.
    order: 'post',
    handler(_options, bundle) {
      const page = bundle['index.html'];
      const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
      if (page?.type !== 'asset') return;

      const loadedAtStart = filesAtStart(bundle);
      const onDemand = new Set(chunks.flatMap(({ dynamicImports }) => dynamicImports));
      const isLoadedOnDemand = (id: string) => this.getModuleInfo(id)?.dynamicImporters.length;
      const list = chunks.flatMap(({ facadeModuleId, moduleIds, fileName }) => {
        if (!onDemand.has(fileName)) return [];
        // A file that is also imported statically has no chunk of its own: it is one module of a shared chunk.
        const sources = facadeModuleId ? [facadeModuleId] : moduleIds.filter(isLoadedOnDemand);
        const files = [...filesOf(bundle, fileName)].filter((file) => !loadedAtStart.has(file));
        return sources.flatMap((source) => {
          const name = nameOf(source);
          return name ? [[name, files]] : [];
        });
      });
      // Listed on their own, because they are large and few users need them.
      const binaries = Object.values(bundle).flatMap((file) =>
        file.type === 'asset' && file.fileName.endsWith('.wasm') ? [[file.names[0], [file.fileName]]] : [],
      );
      // No chunk imports a worker's script: it is only named by its URL.
      const workers = Object.keys(bundle).flatMap((fileName) => {
        const name = /^lib\/workers\/(\w+)-/.exec(fileName)?.[1];
        return name ? [[`${name}.worker`, [fileName]]] : [];
      });
      const icsgeneration = Object.keys(bundle).filter((path) => path.startsWith('scripts/icsgeneration/'));
      const files = { ...Object.fromEntries([...list, ...binaries, ...workers]), icsgeneration };
      const missing = prefetchedFiles.filter((name) => !Object.hasOwn(files, name));
      if (missing.length > 0) {
        this.error(`prefetchedFiles.ts names files that the build lacks: ${missing.join(', ')}`);
      }
      const source = JSON.stringify(files);
      const path = this.getFileName(this.emitFile({ type: 'asset', name: 'moduleFiles.json', source }));
      page.source = String(page.source).replace(
        '</head>',
        `  <meta name="module-files" content="${path}" />\n  </head>`,
      );
    },
  },
});
