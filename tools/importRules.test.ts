/*
 * Hands `checkImports` small source texts keyed by path and compares the violation lines that it
 * returns. Nothing is read from disk, so the paths need not exist: they only decide layer, feature
 * and whether a file is test code. The first table holds refused imports, the second allowed ones,
 * and the last one circles across three features.
 */
import { expect, test } from 'vitest';
import { checkImports } from './importRules.ts';

/**
 * These are fragments of the messages built in `importRules.ts`, so rewording one there fails the
 * cases here.
 */
const down = 'imports point down';
const testCode = 'no test code';
const closed = 'only modules/b/shared/';

test.each([
  ['app/helpers/a.ts', "import '../shell/urlservice.ts'", down],
  ['app/helpers/a.ts', "export type { A } from '#app/core/a.ts'", down],
  ['app/helpers/a.ts', "export * from '#app/helpers/../core/a.ts'", down],
  ['app/shell/a.tsx', "const load = () => import('#modules/b/module.b.ts')", down],
  ['app/pages/a.ts', "type A = typeof import('../shell/a.ts')", down],
  ['lib/workers/a.ts', "import '#app/platform/device.ts'", down],
  ['modules/a/a.ts', "import '../../scripts/showinstore.ts'", down],
  ['app/data/queue/a.ts', "import { b } from '../sync/b.ts'", down],
  ['app/data/a.ts', "import './filters/b.ts'", down],
  ['app/unknown/a.ts', "import '#app/helpers/a.ts'", 'no layer'],
  ['app/shell/a.ts', "import '#app/testing/render.ts'", testCode],
  ['modules/a/a.ts', "import './fakeSession.ts'", testCode],
  ['app/appEntry.ts', "import '#sandbox/server.ts'", testCode],
  ['app/core/a.ts', "import { vi } from 'vitest'", testCode],
  ['modules/a/a.ts', "import type { B } from '../b/inner.ts'", closed],
  ['modules/a/a.ts', "import('#modules/b/inner/shared/b.ts')", closed],
  ['modules/a/a.ts', "import '#modules/b/module.b.ts'", closed],
])('%s may not: %s', (path, source, reason) => {
  // The array must hold exactly one line, so a case that breaks two rules at once fails.
  expect(checkImports({ [path]: source })).toEqual([expect.stringContaining(reason)]);
});

// The second case passes because test files are dropped before their imports are read. In the
// third, `?worker` is cut off before the layer is looked up.
test.each([
  ['app/shell/a.ts', "import '#app/forms/a.ts'; import '../../assets/base.css'; import 'react'"],
  ['app/helpers/a.test.ts', "import '../shell/a.ts'; import '#app/testing/a.ts'"],
  ['modules/a/a.ts', "import './deep/a.ts'; import '#modules/b/shared/b.ts'; import '#lib/a.ts?worker'"],
  ['modules/a/a.ts', "import('#modules/b/module.b.ts')"],
])('%s may: %s', (path, source) => {
  expect(checkImports({ [path]: source })).toEqual([]);
});

// Only value imports become edges between features, so a dynamic or type import on the way back
// leaves the circle open.
test.each([
  [
    "import '#modules/a/shared/a.ts'",
    [expect.stringContaining('modules/a → modules/b → modules/c → modules/a')],
  ],
  ["import('#modules/a/shared/a.ts')", []],
  ["import type { A } from '#modules/a/shared/a.ts'", []],
])('features form no circle of static imports: %s', (wayBack, violations) => {
  expect(
    checkImports({
      'modules/a/a.ts': "import '#modules/b/shared/b.ts'",
      'modules/b/b.ts': "import '#modules/c/shared/c.ts'",
      'modules/c/c.ts': wayBack,
    }),
  ).toEqual(violations);
});
