/** `npm run bench`: the benchmarks, each beside a yardstick of the same run. */
import { installPackages, runTool } from './setup.mjs';

installPackages();
// Measures React as it ships: its development build mostly measures its own checks.
runTool('vitest', ['bench', '--run', '--project', 'unit', ...process.argv.slice(2)], {
  NODE_ENV: 'production',
});
