const lastTurns = new Map<string, Promise<void>>();

/** Runs one task of a name at a time, in the order of the calls; a failure doesn't hold up the next one. */
export function inTurn<T>(name: string, task: () => Promise<T>): Promise<T> {
  const turn = (lastTurns.get(name) ?? Promise.resolve()).then(task);
  const ended: Promise<void> = turn
    .catch(() => {})
    .then(() => {
      if (lastTurns.get(name) === ended) lastTurns.delete(name);
    });
  lastTurns.set(name, ended);
  return turn;
}
