const lastTurns = new Map<string, Promise<unknown>>();

/**
 * Runs one operation of a name at a time, in the order of the calls: also among the tabs of a browser, which share
 * the stored tokens.
 */
export function inTurn<T>(name: string, run: () => Promise<T>): Promise<T> {
  if (globalThis.navigator?.locks) return navigator.locks.request(name, run);
  const turn = (lastTurns.get(name) ?? Promise.resolve()).then(run);
  lastTurns.set(
    name,
    turn.catch(() => {}),
  );
  return turn;
}
