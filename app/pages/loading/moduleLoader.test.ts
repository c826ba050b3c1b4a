import { expect, it } from 'vitest';
import { asyncBlocs } from './asyncBlocs.ts';
import { loaders, loadModule } from './moduleLoader.ts';

// Loaded by their own actions and routes, never by name.
const loadedDirectly = [
  'module.calendarexport',
  'module.discussions',
  'module.mapwize',
  'module.unregister',
  'module.unsuscribenotifications',
];

it('has a loader for every module file and for every module that a bloc type needs', () => {
  const existing = Object.keys(import.meta.glob(['/modules/**/module.*.{ts,tsx}', '!**/*.test.*'])).map(
    (path) => path.replace(/^.*\/|\.tsx?$/g, ''),
  );
  const required = Object.values(asyncBlocs).filter((name) => typeof name === 'string');
  expect(
    [...existing, ...required].filter((name) => !loaders.has(name) && !loadedDirectly.includes(name)),
  ).toEqual([]);
});

it('resolves with undefined for an unknown module', async () => {
  expect(await loadModule('module.nobodyknows')).toBeUndefined();
});
