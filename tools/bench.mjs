/** `npm run bench`: the benchmarks, each beside a yardstick of the same run. */
import { installPackages, runTool } from './setup.mjs';

installPackages();
runTool('vitest', ['bench', '--run', '--project', 'unit', ...process.argv.slice(2)]);
