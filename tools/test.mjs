/**
 * `npm test`: types, lint, unit tests, build and browser journeys. Arguments go to the test runner. TEST_SHARD=1/3 runs
 * the first third of the test files, so that several machines can share them.
 */
import { buildApp, ensureChromium, installPackages, runQuickChecks, runTool } from './setup.mjs';
import { checkStartupSize } from './startupSize.mjs';

const options = process.argv.slice(2);
if (process.env.TEST_SHARD) options.unshift(`--shard=${process.env.TEST_SHARD}`);
// Each journey has a platform and a browser of its own; more at once only slow each other down.
const workers = options.some((option) => option.startsWith('--maxWorkers')) ? [] : ['--maxWorkers=75%'];

installPackages();
await ensureChromium();
runQuickChecks();
runTool('vitest', ['run', '--project', 'unit*', ...options]);
await buildApp();
checkStartupSize();
runTool('vitest', ['run', '--project', 'e2e', ...workers, ...options]);
