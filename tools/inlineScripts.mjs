import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** The inline scripts of all pages in a build, as the sources that a Content-Security-Policy needs to allow them. */
export function inlineScripts(folder) {
  const pages = readdirSync(folder, { recursive: true }).filter((name) => name.endsWith('.html'));
  const scripts = pages.flatMap((name) => [
    ...readFileSync(join(folder, name), 'utf8').matchAll(/<script>(.*?)<\/script>/gs),
  ]);
  const hashes = scripts.map(([, script]) => createHash('sha256').update(script).digest('base64'));
  return [...new Set(hashes)].sort().map((hash) => `'sha256-${hash}'`);
}
