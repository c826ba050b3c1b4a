/** `npm run check`: the quick loop while writing: types, lint, the unit tests of what changed. */
import { installPackages, runTool } from './setup.mjs';

installPackages();
runTool('tsc', ['-p', '.']);
runTool('biome', ['check', '--changed', '--since=HEAD', '--no-errors-on-unmatched', '.']);
runTool('vitest', ['run', '--project', 'unit', '--changed', '--passWithNoTests', ...process.argv.slice(2)]);
