/** Runs the unit tests that uncommitted changes can break. Arguments go to the test runner. */
import { execFileSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { affectedTests } from './affectedTests.ts';
import { runTool } from './setup.mjs';

const git = (...args: string[]) =>
  execFileSync('git', args, { encoding: 'utf8', maxBuffer: 2 ** 26 })
    .split('\n')
    .filter(Boolean);

const untracked = git('ls-files', '--others', '--exclude-standard');
const changed = [...git('diff', '--name-only', '--relative', 'HEAD'), ...untracked];
const sources = [...git('ls-files'), ...untracked].filter((path) => /\.tsx?$/.test(path) && existsSync(path));

// These change how every test runs.
const changesAll = changed.some((path) => ['package-lock.json', 'vite.config.ts'].includes(path));
const tests = changesAll
  ? []
  : affectedTests(Object.fromEntries(sources.map((path) => [path, readFileSync(path, 'utf8')])), changed);

runTool('vitest', ['run', '--project', 'unit', ...tests, ...process.argv.slice(2)]);
