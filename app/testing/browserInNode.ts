import { builtinEnvironments } from 'vitest/runtime';

/**
 * Gives a test the globals of a browser while it runs as a Node.js test, which the sandbox's server needs. Import it
 * before everything else: libraries look for the browser when they load.
 */

await builtinEnvironments.jsdom.setup(globalThis, { jsdom: { url: 'http://localhost/' } });
await import('./noLayout.ts');

// What jsdom lacks and the whole app uses.
const noChanges = { addEventListener() {}, removeEventListener() {} };
Object.assign(globalThis, {
  CSS: { escape: (text: string) => text.replace(/[^\w-]/g, '\\$&') },
  matchMedia: () => ({ matches: false, ...noChanges }),
  scrollTo: () => {},
});
