import { afterAll } from 'vitest';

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
  afterAll(() => timers.forEach(clearTimeout));
}
