import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin } from 'vite';

/** A path below a folder of the build, written out in a script, a style sheet or a page. */
const namedFile = /["'`(](?:\.?\/)?((?:assets|scripts|lib)\/[\w./-]+\.\w+)["'`)]/g;

/** Fails the build when something in it names a file of the build that isn't there. */
export const namedFiles = (): Plugin => {
  let publicDir = '';
  return {
    name: 'named-files',
    configResolved(config) {
      publicDir = config.publicDir;
    },
    generateBundle: {
      // After the other plug-ins have added their files.
      order: 'post',
      handler(_options, bundle) {
        const exists = (path: string) => path in bundle || existsSync(join(publicDir, path));
        const missing = Object.values(bundle).flatMap((file) => {
          const text = file.type === 'chunk' ? file.code : file.source;
          if (typeof text !== 'string') return [];
          const names = [...text.matchAll(namedFile)].map(([, name]) => name ?? '');
          return names.filter((name) => !exists(name)).map((name) => `${file.fileName} names ${name}`);
        });
        if (missing.length > 0) this.error(`The build lacks files:\n${missing.join('\n')}`);
      },
    },
  };
};
