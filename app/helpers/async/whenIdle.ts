/** Runs a task when the browser is idle, within two seconds at the latest. */
export function whenIdle(task: () => void): void {
  // Some phones' web views lack requestIdleCallback.
  if (typeof requestIdleCallback === 'function') requestIdleCallback(task, { timeout: 2000 });
  else setTimeout(task, 500);
}
