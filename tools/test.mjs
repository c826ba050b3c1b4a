/** `npm test`: types, lint, unit tests, build and browser journeys. Arguments go to the test runner. */
import { ensureChromium, installPackages, runTool } from './setup.mjs';

installPackages();
const CHROMIUM_PATH = ensureChromium();
runTool('tsc', ['-p', '.']);
runTool('biome', ['ci', '.']);
runTool('tsx', ['tools/checkImports.ts']);
runTool('vitest', ['run', '--project', 'unit', ...process.argv.slice(2)]);
runTool('vite', ['build', '--logLevel', 'warn']);
runTool('vitest', ['run', '--project', 'e2e', ...process.argv.slice(2)], { CHROMIUM_PATH });
