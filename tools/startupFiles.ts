import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, relative } from 'node:path';
import type { Plugin, Rolldown } from 'vite';
import { root } from './setup.mjs';
import { startupModules } from './startupSize.mjs';

/** The chunk and everything that it imports statically, style sheets included. */
export function filesOf(
  bundle: Rolldown.OutputBundle,
  fileName: string,
  files = new Set<string>(),
): Set<string> {
  const chunk = bundle[fileName];
  if (chunk?.type !== 'chunk' || files.has(fileName)) return files;
  files.add(fileName);
  for (const sheet of chunk.viteMetadata?.importedCss ?? []) files.add(sheet);
  for (const imported of chunk.imports) filesOf(bundle, imported, files);
  return files;
}

/** The files that every start loads: the entry's, and those of the app that it imports at once. */
export function filesAtStart(bundle: Rolldown.OutputBundle): Set<string> {
  const files = new Set<string>();
  for (const file of Object.values(bundle)) {
    if (file.type === 'chunk' && file.moduleIds.some((id) => /\/app\/(appEntry|startApp)\.ts$/.test(id))) {
      filesOf(bundle, file.fileName, files);
    }
  }
  return files;
}

/** Lists the modules of the start-up scripts for `startupSize.mjs`, the largest first, with their size before minifying. */
function listModules(bundle: Rolldown.OutputBundle, files: Iterable<string>): void {
  const modules = [...files].flatMap((file) => {
    const chunk = bundle[file];
    return chunk?.type === 'chunk' ? Object.entries(chunk.modules) : [];
  });
  const lines = modules
    .sort(([, one], [, other]) => other.renderedLength - one.renderedLength)
    .map(([id, { renderedLength }]) => `${(renderedLength / 1024).toFixed(1)} KB  ${relative(root, id)}`);
  mkdirSync(dirname(startupModules), { recursive: true });
  writeFileSync(startupModules, lines.join('\n'));
}

const linkTo = (file: string) =>
  `<link rel="${file.endsWith('.css') ? 'stylesheet' : 'modulepreload'}" crossorigin href="./${file}" />`;

/** Links the start-up files in index.html, so that they download beside the entry instead of after it. */
export const startupFiles = (): Plugin => ({
  name: 'startup-files',
  generateBundle: {
    // After the style sheets and the page have their final form.
    order: 'post',
    handler(_options, bundle) {
      const page = bundle['index.html'];
      if (page?.type !== 'asset') return;
      const html = String(page.source);
      const files = filesAtStart(bundle);
      listModules(bundle, files);
      const links = [...files].filter((file) => !html.includes(file)).map(linkTo);
      page.source = html.replace('</head>', `  ${links.join('\n    ')}\n  </head>`);
    },
  },
});
