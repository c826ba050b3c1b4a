import { afterAll, vi } from 'vitest';

/**
 * A browser drops a page's timers and tasks with the page. Node.js does not, so one that outlives its component, such as
 * an exit transition's timer or a task of React's scheduler, could run after the test file's DOM is gone and fail the run.
 */
if (typeof window !== 'undefined') {
  let isOpen = true;
  for (const name of ['setTimeout', 'setInterval', 'setImmediate'] as const) {
    const guarded = new Proxy(globalThis[name], {
      apply(schedule, self, [callback, ...rest]) {
        const whileOpen = (...args: unknown[]) => isOpen && callback(...args);
        return Reflect.apply(schedule, self, [whileOpen, ...rest]);
      },
    });
    Object.assign(globalThis, { [name]: guarded });
  }
  afterAll(async () => {
    // A toast renders once its library has loaded, which may be after the last test.
    await vi.dynamicImportSettled();
    isOpen = false;
  });
}
