// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { getLogger } from '#app/helpers/logging.ts';
import { openEvent } from '#app/testing/fakeEvent.ts';
import { asyncBlocs } from './asyncBlocs.ts';
import { asyncParts } from './asyncParts.ts';
import { loadBlocsActions } from './loadBlocs.ts';
import { loaders, loadModule } from './moduleLoader.ts';

/**
 * Only the paths are used, so no module is imported here. The pattern must match the one in
 * moduleLoader.ts.
 */
const files = Object.keys(import.meta.glob(['/modules/**/module.*.{ts,tsx}', '!**/*.test.*']));

it('has a file for every module that is named', () => {
  const existing = files.map((path) => path.replace(/^.*\/|\.tsx?$/g, ''));
  const named = [...loaders.keys(), ...Object.values(asyncBlocs), ...Object.keys(asyncParts)];
  // Sources that are functions have no file name to check, so only strings are compared.
  expect(named.filter((name) => typeof name === 'string' && !existing.includes(name))).toEqual([]);
});

it('loads a module that only its file announces', async () => {
  // Proves that loadModule has to fall back from `loaders` to the files found by the glob.
  expect(loaders.has('module.unregister')).toBe(false);
  expect(await loadModule('module.unregister')).toHaveProperty('UnregisterPage');
});

it.each([
  ['that has no file', 'module.nobodyknows'],
  ['that does not register the type', 'module.unregister'],
])('rejects a bloc whose type names a module %s', async (_what, name) => {
  vi.spyOn(getLogger('Routing'), 'error').mockReturnValue();
  // Both rows use the same type: the second can load again because the first one's rejected
  // promise was dropped. The error contains the module's name in either case.
  asyncBlocs.awards = name;
  await expect(openEvent([]).dispatch(loadBlocsActions.loadAsyncBloc('awards'))).rejects.toThrow(name);
});
