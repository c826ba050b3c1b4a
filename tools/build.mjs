/**
 * `npm run build`: the app as static files in dist/, with the configuration script of config/default.js or of
 * `--config <name>`. Prints what a first visit loads before it sees a page.
 */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { gzipSync } from 'node:zlib';
import { compressFiles } from './compressFiles.mjs';
import { connectEarly } from './connectEarly.mjs';
import { inlineScripts } from './inlineScripts.mjs';
import { installPackages, root, runTool } from './setup.mjs';

const { config } = parseArgs({ options: { config: { type: 'string', default: 'default' } } }).values;
const configuration = join(root, 'config', `${config}.js`);
if (!existsSync(configuration)) {
  console.error(`There is no configuration script config/${config}.js.`);
  process.exit(1);
}
installPackages();
runTool('vite', ['build', '--logLevel', 'warn']);
const stamp = `// The time of this build, for error reports.
if (window.velmar.config) window.velmar.config.version = '${new Date().toISOString()}';
`;
writeFileSync(join(root, 'dist', 'config.js'), `${readFileSync(configuration, 'utf8')}\n${stamp}`);
connectEarly(join(root, 'dist', 'index.html'), configuration);
await compressFiles(join(root, 'dist'));
// For config/nginx.conf.
writeFileSync(
  join(root, 'dist', 'inline-scripts.conf'),
  `set $inline_scripts "${inlineScripts(join(root, 'dist')).join(' ')}";\n`,
);

const page = readFileSync(join(root, 'dist', 'index.html'), 'utf8');
const files = [...page.matchAll(/"\.\/(assets\/[^"]+)"/g)].map(([, file]) => file);
for (const [kind, ending] of [
  ['scripts', '.js'],
  ['styles', '.css'],
]) {
  const texts = files
    .filter((file) => file.endsWith(ending))
    .map((file) => readFileSync(join(root, 'dist', file)));
  const sum = (sizes) => (sizes.reduce((total, size) => total + size, 0) / 1024).toFixed(0);
  console.log(
    `Before the first page: ${sum(texts.map((text) => gzipSync(text).length))} KB of ${kind} (${sum(texts.map((text) => text.length))} KB unpacked)`,
  );
}
