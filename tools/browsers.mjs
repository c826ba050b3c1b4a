/** `npm run browsers`: journeys through the built app in WebKit and in Firefox. Arguments go to the test runner. */
import { buildApp, ensureOtherBrowsers, installPackages, runTool } from './setup.mjs';

installPackages();
ensureOtherBrowsers();
await buildApp();
// Node.js 20 has its WebSocket behind this option.
const env = 'WebSocket' in globalThis ? {} : { NODE_OPTIONS: '--experimental-websocket' };
runTool('vitest', ['run', '--project', 'browsers', '--reporter', 'verbose', ...process.argv.slice(2)], env);
