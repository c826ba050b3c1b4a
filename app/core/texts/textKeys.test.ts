/*
 * Checks the text tables against the code without running the app. The JSON tables and the raw
 * sources are read once when the module loads; each source is reduced to its text keys and
 * imports, and the tests share these maps without changing them. Following the imports from a set
 * of files shows which `texts/register.ts` files would have run, and so which tables count when
 * the keys of those files are looked up. A test fails by listing the offending keys with their
 * paths.
 */
import { posix } from 'node:path';
import { expect, it } from 'vitest';
import { scanSource } from '#app/testing/scanSource.ts';
import { splashTexts } from '../splash/splashTexts.ts';
import { updateTexts } from '../update/updateTexts.ts';

/**
 * A feature's texts are found by convention: `texts/en.json`, `texts/fr.json` and `texts/register.ts` in its folder.
 * `scanSource` says what counts as a text key in the code.
 */

type Texts = Record<string, string>;

const jsonFiles = import.meta.glob<Texts>('/{app,modules}/**/texts/{en,fr}.json', {
  eager: true,
  import: 'default',
});
const sourceFiles = import.meta.glob<string>(
  ['/{app,modules}/**/*.{ts,tsx}', '!**/*.test.*', '!**/testing/**'],
  {
    eager: true,
    query: '?raw',
    import: 'default',
  },
);
/**
 * Keyed by paths from the project root, such as `/app/core/store.ts`, the form that `importsOf`
 * produces too, so an import can be looked up here directly.
 */
const sources = new Map(Object.entries(sourceFiles).map(([path, text]) => [path, scanSource(path, text)]));

const core = '/app/core/texts';
/**
 * A folder with just one of the two files still gets a table. The missing language counts as
 * empty, so its keys are reported as missing instead of the lookup failing.
 */
const tables = [...new Set(Object.keys(jsonFiles).map(posix.dirname))].map((folder) => ({
  folder,
  register: `${folder}/register.ts`,
  en: jsonFiles[`${folder}/en.json`] ?? {},
  fr: jsonFiles[`${folder}/fr.json`] ?? {},
}));

/** Shown before any other text is loaded. */
const startupTables = [splashTexts, updateTexts].map(({ en = {}, fr = {} }) => ({ folder: core, en, fr }));

/**
 * `/modules/polls/texts/register.ts` gives `modules/polls`. Paths outside the three patterns give
 * undefined and so form one common group.
 */
const featureOf = (path: string) => /^\/(modules\/[^/]+|app\/forms|app\/lists)\//.exec(path)?.[1];

function importsOf(path: string): string[] {
  // `#app/a.ts` becomes `/app/a.ts`, and `./b.ts` imported by `/app/core/c.ts` becomes
  // `/app/core/b.ts`. A path that was not scanned has no imports, so the search ends there.
  return (sources.get(path)?.imports ?? []).map((specifier) =>
    specifier.startsWith('#') ? `/${specifier.slice(1)}` : posix.join(posix.dirname(path), specifier),
  );
}

/** The files that have run once these have. */
function loadedWith(paths: string[]): Set<string> {
  const loaded = new Set(paths);
  // A Set's loop also visits entries added while it runs, so this follows indirect imports.
  // Circular imports end, since a path is added just once.
  for (const path of loaded) for (const imported of importsOf(path)) loaded.add(imported);
  return loaded;
}

function hasKey(texts: Texts, key: string): boolean {
  if (!key.includes('*')) return Object.hasOwn(texts, key);
  // A `*` stands for the part known only at run time: `state.*` becomes `^state\..*$`, for which
  // one matching key in the table is enough.
  const pattern = new RegExp(`^${key.replace(/[^\w*]/g, '\\$&').replaceAll('*', '.*')}$`);
  return Object.keys(texts).some((known) => pattern.test(known));
}

/** The keys of these files for which neither the app nor a loaded feature has a text. */
function keysWithoutText(paths: string[], loaded: Set<string>): string[] {
  const available = tables.filter(({ folder, register }) => folder === core || loaded.has(register));
  return paths.flatMap((path) => {
    const known = /^\/app\/core\/(splash|update)\//.test(path) ? [...available, ...startupTables] : available;
    // One table must have the key in both languages; English in one and French in another is not
    // enough.
    return (sources.get(path)?.keys ?? [])
      .filter((key) => !known.some(({ en, fr }) => hasKey(en, key) && hasKey(fr, key)))
      .map((key) => `${key} in ${path}`);
  });
}

it('has an English and a French text for every key written in the code', () => {
  const byFeature = new Map<string | undefined, string[]>();
  for (const path of sources.keys())
    byFeature.set(featureOf(path), [...(byFeature.get(featureOf(path)) ?? []), path]);
  const allKeys = [...sources.values()].flatMap(({ keys }) => keys);
  // If the scan found no keys, the checks for empty lists would pass without testing a thing.
  expect(allKeys).toContain('loading');
  // What any key could end with would hide a renamed text.
  expect(allKeys.filter((key) => key.startsWith('*'))).toEqual([]);
  // A feature's own `register.ts` is among its paths, so its table counts here even if no entry
  // imports it. The next test covers that.
  expect([...byFeature.values()].flatMap((paths) => keysWithoutText(paths, loadedWith(paths)))).toEqual([]);
});

it("imports a feature's texts/register.ts from each entry and shared file that needs its texts", () => {
  const entries = [...sources.keys()].filter((path) => /\/module\.[^/]+$/.test(path));
  // A file that another feature or the core imports can run without its own feature's entry, so it
  // has to bring the texts itself.
  const usedElsewhere = [...sources.keys()].flatMap((path) =>
    importsOf(path).filter((imported) => featureOf(imported) && featureOf(imported) !== featureOf(path)),
  );
  const missing = [...new Set([...entries, ...usedElsewhere])].flatMap((entry) => {
    const loaded = loadedWith([entry]);
    // Files of other features are left out here: they are reached through an import across
    // features, which makes them starting points of their own.
    const own = [...loaded].filter((path) => featureOf(path) === featureOf(entry));
    return keysWithoutText(own, loaded).map((use) => `${entry} does not load ${use}`);
  });
  expect(missing).toEqual([]);
});

it('gives a key the same text in every table, so that the order of loading does not matter', () => {
  // Comparing a table just with those before it takes each pair once.
  const conflicts = tables.flatMap((table, index) =>
    tables.slice(0, index).flatMap((other) =>
      Object.keys(table.en)
        .filter(
          (key) => key in other.en && (table.en[key] !== other.en[key] || table.fr[key] !== other.fr[key]),
        )
        .map((key) => `${key} in ${other.folder} and ${table.folder}`),
    ),
  );
  expect(conflicts).toEqual([]);
});

// The core's tables are held to both languages by the first test, for the keys that the code uses.
it.each(tables.filter(({ folder }) => folder !== core))(
  'has the same keys in both languages in $folder',
  ({ en, fr }) => {
    expect(Object.keys(fr).sort()).toEqual(Object.keys(en).sort());
  },
);
