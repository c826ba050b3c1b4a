import { posix } from 'node:path';
import { importsOf } from './imports.ts';

const isUnitTest = (path: string) => /\.test\.tsx?$/.test(path) && !path.startsWith('e2e/');
const isModuleEntry = (path: string) => /\/module\.[^/]+$/.test(path);

/** These name the modules to load on demand, so that importing them is such an import. */
const onDemandTables = ['app/pages/loading/asyncBlocs.ts', 'app/pages/loading/asyncParts.ts'];

/** Takes a minute, and imports almost everything: left to `npm test`, unless it is changed itself. */
const longTest = 'sandbox/demo/imperfectRecords.test.tsx';

/**
 * The unit tests that a change can break: they import a changed file at any distance, or render it through the entry of
 * a feature module beside them. On-demand imports of other code don't count: the module loader's lead from every page
 * to every feature. Tests that find files through `import.meta.glob` are always among them.
 */
export function affectedTests(sources: Record<string, string>, changed: string[]): string[] {
  const tests = Object.keys(sources).filter(isUnitTest);
  const importers = new Map<string, string[]>();
  for (const [path, source] of Object.entries(sources)) {
    for (const { to, kind } of importsOf(path, source)) {
      const isOnDemand = kind === 'dynamic' || onDemandTables.includes(to);
      if (kind === 'type' || (isOnDemand && !isUnitTest(path))) continue;
      importers.set(to, [...(importers.get(to) ?? []), path]);
    }
  }
  const reached = new Set([
    ...changed,
    ...tests.filter((path) => sources[path]?.includes('import.meta.glob')),
  ]);
  // The set grows while it is iterated.
  for (const path of reached) {
    for (const importer of importers.get(path) ?? []) reached.add(importer);
    if (isModuleEntry(path)) {
      for (const test of tests) if (test.startsWith(`${posix.dirname(path)}/`)) reached.add(test);
    }
  }
  if (!changed.includes(longTest)) reached.delete(longTest);
  return tests.filter((path) => reached.has(path));
}
