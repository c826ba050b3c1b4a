import { inTurn } from '#app/helpers/inTurn.ts';

/** Takes turns with the other tabs of the browser too: they share the stored tokens. */
export function inTurnAmongTabs<T>(name: string, task: () => Promise<T>): Promise<T> {
  return globalThis.navigator?.locks ? navigator.locks.request(name, task) : inTurn(name, task);
}
