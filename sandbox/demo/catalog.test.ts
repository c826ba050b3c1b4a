// @vitest-environment jsdom
import { beforeAll, expect, it, vi } from 'vitest';
import { blocsCatalog } from '#app/pages/blocRegistry.ts';
import { registerBuiltInBlocs } from '#app/pages/blocs/builtInBlocs.ts';
import { registerItemTemplatePart } from '#app/pages/items/itemTemplateParts.ts';
import { registerBuiltInParts } from '#app/pages/items/parts/builtInParts.ts';
import { asyncBlocs } from '#app/pages/loading/asyncBlocs.ts';
import { loadAllModules } from '#app/testing/loadAllModules.ts';
import { createDemoPlatform } from './index.ts';

// With `spy`, the real functions still run and their calls are recorded, which is how the names of
// the parts are found below.
vi.mock('#app/pages/items/itemTemplateParts.ts', { spy: true });

const { events, websites } = createDemoPlatform({ baseUrl: 'http://localhost' });
const templates = JSON.stringify([...events, ...websites].map((owner) => owner.templates));
/**
 * Finds a type at any depth of the templates by searching their JSON text. This relies on
 * `JSON.stringify` writing no space after the colon.
 */
const isUnused = (type: string) => !templates.includes(`"type":"${type}"`);

let parts: string[];

// Everything must be registered before the recorded calls are read, or parts from modules loaded
// on demand would be missing. Loading all modules is slow, hence the long time limit.
beforeAll(async () => {
  registerBuiltInBlocs();
  registerBuiltInParts();
  await loadAllModules();
  parts = vi.mocked(registerItemTemplatePart).mock.calls.map(([name]) => name);
}, 120_000);

it('registers every bloc type that is loaded on demand', () => {
  // Lists the types whose modules have been loaded without adding them to the catalogue.
  expect(Object.keys(asyncBlocs).filter((type) => !blocsCatalog[type])).toEqual([]);
});

it('shows every bloc type in the demo', () => {
  expect(Object.keys(blocsCatalog).filter(isUnused)).toEqual([]);
});

/** Renders one fixed sentence that means nothing to an attendee; organisers' older templates still name it. */
const FILLER = 'eventthemespreferenceskeys';

// One name is expected rather than none, so the test fails when a new part goes unused and also
// when the demo starts to use this one.
it('shows every item-template part in the demo', () => {
  expect(parts).toContain('showonmap');
  // Templates reach "entityactions.<kind>" through `EntityActions`.
  expect(
    parts.filter((name) => isUnused(name.startsWith('entityactions.') ? 'EntityActions' : name)),
  ).toEqual([FILLER]);
});
