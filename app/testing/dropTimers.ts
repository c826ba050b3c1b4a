import { setImmediate as nextTurn } from 'node:timers/promises';
import { afterAll, vi } from 'vitest';

/**
 * A browser drops a page's timers with the page. Node.js does not, so a timer that outlives its component, such as an
 * exit transition's, could fire after the test file's DOM is gone and fail the run.
 */
if (typeof window !== 'undefined') {
  const timers: ReturnType<typeof setTimeout>[] = [];
  globalThis.setTimeout = new Proxy(setTimeout, {
    apply(target, self, args) {
      const timer = Reflect.apply(target, self, args);
      timers.push(timer);
      return timer;
    },
  });
  afterAll(async () => {
    // A toast renders once its library has loaded, which may be after the last test.
    await vi.dynamicImportSettled();
    // React's scheduler may still hold callbacks that read `window`; it runs them in slices, one per turn.
    for (let turn = 0; turn < 20; turn += 1) {
      timers.splice(0).forEach(clearTimeout);
      await nextTurn();
    }
  });
}
