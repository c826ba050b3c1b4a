import { afterAll, vi } from 'vitest';

/**
 * A browser drops a page's timers and tasks with the page. Node.js does not, so one that outlives its component, such as
 * an exit transition's timer or a task of React's scheduler, could run after the test file's DOM is gone and fail the run.
 */
if (typeof window !== 'undefined') {
  for (const name of ['setTimeout', 'setInterval', 'setImmediate'] as const) {
    const guarded = new Proxy(globalThis[name], {
      apply(schedule, self, [callback, ...rest]) {
        const whileOpen = (...args: unknown[]) => typeof window !== 'undefined' && callback(...args);
        return Reflect.apply(schedule, self, [whileOpen, ...rest]);
      },
    });
    Object.assign(globalThis, { [name]: guarded });
  }
  // A toast renders once its library has loaded, which may be after the last test.
  afterAll(() => vi.dynamicImportSettled());
}
