import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { root } from './setup.mjs';

/** In KB, gzipped: five per cent above what the scripts took when it was set, which is room for a feature or two. */
const maxScripts = 194;

/** Where each build lists the modules of these scripts. */
export const startupModules = join(root, '.cache', 'startupModules.txt');

/** Prints what a first visit loads before it sees a page, and ends this process when that is too much. */
export function checkStartupSize() {
  const read = (file) => readFileSync(join(root, 'dist', file));
  const files = [
    ...read('index.html')
      .toString()
      .matchAll(/"\.\/(assets\/[^"]+)"/g),
  ].map(([, file]) => file);
  const sizeOf = (ending) => {
    const texts = files.filter((file) => file.endsWith(ending)).map(read);
    return texts.reduce((total, text) => total + gzipSync(text).length, 0) / 1024;
  };
  const scripts = sizeOf('.js');
  console.log(
    `Before the first page: ${scripts.toFixed(1)} KB of scripts and ${sizeOf('.css').toFixed(1)} KB of styles, gzipped.`,
  );
  if (scripts <= maxScripts) return;
  const largest = readFileSync(startupModules, 'utf8').split('\n').slice(0, 30).join('\n');
  console.error(
    `The scripts may take ${maxScripts} KB: load what only few users need on demand. Their largest modules, before minifying:\n${largest}`,
  );
  process.exit(1);
}
