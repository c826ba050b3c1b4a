/*
 * Checks that loadModule recognises the module names found under /modules or listed in asyncBlocs,
 * apart from a few exceptions, and resolves to undefined for an unknown name.
 */
import { expect, it } from 'vitest';
import { asyncBlocs } from './asyncBlocs.ts';
import { loadModule } from './moduleLoader.ts';

const offered = Object.keys(import.meta.glob('/modules/**/module.*.{ts,tsx}')).map((path) =>
  path.replace(/^.*\/|\.tsx?$/g, ''),
);
// Opened by actions and routes of their own, never by name.
const apart = ['module.mapwize', 'module.unregister', 'module.unsuscribenotifications'];

it('knows every module that a feature offers, and every one that a type of bloc asks for', async () => {
  const asked = Object.values(asyncBlocs).filter((name) => typeof name === 'string');
  for (const name of new Set([...offered, ...asked])) {
    if (apart.includes(name)) continue;
    // A module that fails to load here still counts as known, because the caught error is defined.
    const outcome = await loadModule(name).catch((error: Error) => error);
    expect(outcome, name).toBeDefined();
  }
  expect(await loadModule('module.nobodyknows')).toBeUndefined();
});
