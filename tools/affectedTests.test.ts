/*
 * Checks the tests selected for one changed file in a small source tree of paths and texts,
 * comparing the whole ordered list so that a needless selection fails too.
 */
import { expect, test } from 'vitest';
import { affectedTests } from './affectedTests.ts';

const sources = {
  'app/pages/moduleLoader.ts': "import('#modules/a/module.a.ts'); import('#modules/b/module.b.ts')",
  'app/pages/page.test.tsx': "import './moduleLoader.ts'",
  'app/pages/loading/asyncBlocs.ts': '',
  'app/pages/initBlocs.ts': "import './loading/asyncBlocs.ts'",
  'app/pages/initBlocs.test.ts': "import './initBlocs.ts'",
  'app/pages/loading/tables.test.ts': "import './asyncBlocs.ts'",
  'modules/a/module.a.ts': "import './blocs/Bloc.tsx'",
  'modules/a/blocs/Bloc.tsx': "import './rules.ts'; import type { B } from '../types.ts'",
  'modules/a/blocs/rules.ts': '',
  'modules/a/blocs/rules.test.ts': "await import('./rules.ts')",
  'modules/a/types.ts': '',
  'modules/a/a.test.tsx': '',
  'modules/b/module.b.ts': '',
  'modules/b/b.test.tsx': '',
  'modules/texts.test.ts': "import.meta.glob('/modules/**/*.ts')",
};

// A type-only import does not count, so types.ts adds no test. A change of rules.ts stops short of
// page.test.tsx, though moduleLoader.ts imports module.a.ts.
test.each([
  ['modules/a/blocs/rules.ts', ['modules/a/blocs/rules.test.ts', 'modules/a/a.test.tsx']],
  ['modules/a/types.ts', []],
  ['modules/b/b.test.tsx', ['modules/b/b.test.tsx']],
  ['app/pages/moduleLoader.ts', ['app/pages/page.test.tsx']],
  ['app/pages/loading/asyncBlocs.ts', ['app/pages/loading/tables.test.ts']],
])('a change of %s selects the tests that run it', (changed, tests) => {
  // The test with the glob is expected last in each case, even for changes outside modules.
  expect(affectedTests(sources, [changed])).toEqual([...tests, 'modules/texts.test.ts']);
});
