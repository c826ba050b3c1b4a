import { execFileSync } from 'node:child_process';
import { resolve } from 'node:path';
import type { Page } from 'playwright-core';
import { bench } from 'vitest';

function build(name: string, options: string[] = []): string {
  const folder = resolve('.cache/bench-build', name);
  execFileSync(
    'npx',
    ['vite', 'build', ...options, '--logLevel', 'error', '--emptyOutDir', '--outDir', folder],
    {
      env: { ...process.env, NODE_ENV: 'production' },
    },
  );
  return folder;
}

/** Builds the app as it ships, whatever mode the benchmarks run in, and returns its folder. */
export const buildApp = (name: string): string => build(name);

/** Builds the yardstick of start-up with the app's own tool and target, and returns its folder. */
export const buildBarePage = (): string => build('bare', ['bench/barePage', '--target', 'es2022']);

/** For a run that prints the figures that matter; its own duration is mostly setting up. */
export function benchOnce(name: string, run: () => Promise<void>): void {
  const once = { iterations: 1, time: 0, warmupIterations: 0, warmupTime: 0 };
  // A function that is not declared async would be run twice.
  // Vitest hides a benchmark's failure, and hangs when told to throw it.
  bench(name, async () => run().catch((error) => console.error(`"${name}" has FAILED`, error)), once);
}

/** Returns a function that reads the CPU time of the page's thread since now, which other programs don't inflate. */
export async function startCpuClock(page: Page): Promise<() => Promise<number>> {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  return async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return Math.round(1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN));
  };
}
