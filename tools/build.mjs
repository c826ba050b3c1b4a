/**
 * `npm run build`: the app as static files in dist/, with the configuration script of config/default.js or of
 * `--config <name>`.
 */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { compressFiles } from './compressFiles.mjs';
import { connectEarly } from './connectEarly.mjs';
import { inlineScripts } from './inlineScripts.mjs';
import { buildApp, installPackages, root } from './setup.mjs';
import { checkStartupSize } from './startupSize.mjs';

/**
 * `--config demo` picks config/demo.js; without the option it is config/default.js.
 */
const { config } = parseArgs({ options: { config: { type: 'string', default: 'default' } } }).values;
const configuration = join(root, 'config', `${config}.js`);
// Checked before the install and the build, so that a mistyped name fails at once.
if (!existsSync(configuration)) {
  console.error(`There is no configuration script config/${config}.js.`);
  process.exit(1);
}
installPackages();
await buildApp();
/**
 * Appended after the configuration's own code, because it adds to the object which that code
 * creates.
 */
const stamp = `// The time of this build, for error reports.
if (window.velmar.config) window.velmar.config.version = '${new Date().toISOString()}';
`;
writeFileSync(join(root, 'dist', 'config.js'), `${readFileSync(configuration, 'utf8')}\n${stamp}`);
// Needs the index.html that the build has just written. It runs the script from config/, not the
// stamped copy in dist/.
connectEarly(join(root, 'dist', 'index.html'), configuration);
await compressFiles(join(root, 'dist'));
// For config/nginx.conf.
writeFileSync(
  join(root, 'dist', 'inline-scripts.conf'),
  `set $inline_scripts "${inlineScripts(join(root, 'dist')).join(' ')}";\n`,
);
checkStartupSize();
