/** `npm run check`: the quick loop while writing: types, lint, import rules, the unit tests of what changed. */
import { installPackages, runQuickChecks, runTool } from './setup.mjs';

installPackages();
runQuickChecks();
runTool('tsx', ['tools/changedTests.ts', ...process.argv.slice(2)]);
