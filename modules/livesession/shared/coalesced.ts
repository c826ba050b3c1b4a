/**
 * Keeps one run of `task` under way and at most one waiting: calls made during a run share the next one. Unlike
 * dropping the older response, this still shows progress when calls come faster than the server responds.
 */
export function coalesced(task: () => Promise<void>): () => Promise<void> {
  let running: Promise<void> | undefined;
  let waiting: Promise<void> | undefined;
  function start(): Promise<void> {
    waiting = undefined;
    running = task().finally(() => {
      running = undefined;
    });
    return running;
  }
  return () => {
    if (running) waiting ??= running.then(start, start);
    return waiting ?? start();
  };
}
