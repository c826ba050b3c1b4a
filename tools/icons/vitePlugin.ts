import { relative } from 'node:path';
import { normalizePath, type Plugin } from 'vite';
import { deferredNames, iconCss, iconsUsedIn, startupNames } from './iconCss.ts';

const PREFIX = 'virtual:icons/';
const LICENCE = '/*! Icons: lucide, ISC licence. */';

const sheets = new Map([
  ['startupIcons.css', startupNames],
  ['templateIcons.css', deferredNames],
]);

/**
 * Generates the icon style sheets. The first page imports "virtual:icons/startupIcons.css", and
 * "virtual:icons/templateIcons.css" follows when the browser is idle. In addition, a source file that contains
 * "velmar-<name>" gets that icon in the CSS of its own chunk, so any lucide name works without being listed.
 */
export function icons(): Plugin {
  let root = '';
  return {
    name: 'icons',
    configResolved(config) {
      root = config.root;
    },
    resolveId: (id) => (id.startsWith(PREFIX) ? `\0${id}` : undefined),
    load(id) {
      if (!id.startsWith(`\0${PREFIX}`)) return undefined;
      const file = id.slice(id.lastIndexOf('/') + 1);
      const sheet = sheets.get(file);
      return sheet ? `${LICENCE}\n${iconCss(sheet)}` : iconCss(file.replace('.css', '').split('_'));
    },
    transform: {
      filter: { id: /\.tsx?$/, code: 'velmar-' },
      handler(code, id) {
        const path = normalizePath(relative(root, id));
        const names = /^(app|modules)\//.test(path) ? iconsUsedIn(code) : [];
        if (names.length === 0) return undefined;
        // The path makes the sheet private to this file; a shared one would become a chunk, and a request, of its own.
        return { code: `${code}\nimport '${PREFIX}${path}/${names.join('_')}.css';`, map: null };
      },
    },
  };
}
