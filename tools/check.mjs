/** `npm run check`: the quick loop while writing: types, lint, import rules, the unit tests of what changed. */
import { installPackages, runTool } from './setup.mjs';

installPackages();
runTool('tsc', ['-p', '.']);
runTool('biome', ['check', '.']);
runTool('tsx', ['tools/checkImports.ts']);
runTool('knip', []);
runTool('tsx', ['tools/changedTests.ts', ...process.argv.slice(2)]);
