import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Plugin } from 'vite';

export const licencesFile = 'licences.md';

/** Vite finds the packages of the scripts; these come into the build through its style sheets. */
const packagesOfStyles = ['@fontsource/lato', 'lucide-static'];

const { resolve } = createRequire(import.meta.url);

/** Adds the licences of the font and the icons to those that Vite has written. */
export const licences = (): Plugin => ({
  name: 'licences',
  generateBundle: {
    order: 'post',
    handler(_options, bundle) {
      const file = bundle[licencesFile];
      if (file?.type !== 'asset') return this.error(`The build lacks ${licencesFile}`);
      const sections = packagesOfStyles.map(
        (name) => `\n## ${name}\n\n${readFileSync(resolve(`${name}/LICENSE`), 'utf8').trim()}\n`,
      );
      file.source = [file.source, ...sections].join('');
    },
  },
});
