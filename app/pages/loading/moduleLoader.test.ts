import { expect, it } from 'vitest';
import { asyncBlocs } from './asyncBlocs.ts';
import { loaders, loadModule } from './moduleLoader.ts';

// Opened by actions and routes of their own, never by name.
const apart = ['module.mapwize', 'module.unregister', 'module.unsuscribenotifications'];

it('knows every module that a feature offers, and every one that a type of bloc asks for', () => {
  const offered = Object.keys(import.meta.glob(['/modules/**/module.*.{ts,tsx}', '!**/*.test.*'])).map(
    (path) => path.replace(/^.*\/|\.tsx?$/g, ''),
  );
  const asked = Object.values(asyncBlocs).filter((name) => typeof name === 'string');
  expect([...offered, ...asked].filter((name) => !loaders.has(name) && !apart.includes(name))).toEqual([]);
});

it('has nothing for a name that no feature has', async () => {
  expect(await loadModule('module.nobodyknows')).toBeUndefined();
});
