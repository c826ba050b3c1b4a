import { delay } from '#app/helpers/async/delay.ts';

export interface UntilOptions {
  /** In milliseconds, like `interval`. */
  timeout?: number;
  maxCheck?: number;
  interval?: number;
}

/** Polls until the check returns true. Rejects with "maxCheck", "timeout", or the error of a check. */
export async function until(
  check: () => Promise<unknown>,
  { timeout = 0, maxCheck = 0, interval = 0 }: UntilOptions = {},
): Promise<void> {
  const startedAt = Date.now();
  for (let count = 1; ; count += 1) {
    if (maxCheck > 0 && count > maxCheck) return Promise.reject('maxCheck');
    if (timeout > 0 && Date.now() - startedAt >= timeout) return Promise.reject('timeout');
    if (await check()) return;
    await delay(interval);
  }
}
