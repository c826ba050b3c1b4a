import { execFileSync } from 'node:child_process';
import { resolve } from 'node:path';
import { bench } from 'vitest';

/** Builds the app as it ships, whatever mode the benchmarks run in, and returns its folder. */
export function buildApp(name: string): string {
  const folder = resolve('.cache/bench-build', name);
  execFileSync('npx', ['vite', 'build', '--logLevel', 'error', '--outDir', folder], {
    env: { ...process.env, NODE_ENV: 'production' },
  });
  return folder;
}

/** For a run that prints the figures that matter; its own duration is mostly setting up. */
export function benchOnce(name: string, run: () => Promise<void>): void {
  const once = { iterations: 1, time: 0, warmupIterations: 0, warmupTime: 0 };
  // A function that is not declared async would be run twice.
  // Vitest hides a benchmark's failure, and hangs when told to throw it.
  bench(name, async () => run().catch((error) => console.error(`"${name}" has FAILED`, error)), once);
}
