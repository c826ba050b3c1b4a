const queueTails = new Map<string, Promise<void>>();

/** A named mutex: runs tasks of the same name one at a time, in call order, even after a failure. */
export function runExclusive<T>(name: string, task: () => Promise<T>): Promise<T> {
  const result = (queueTails.get(name) ?? Promise.resolve()).then(task);
  const ended: Promise<void> = result
    .catch(() => {})
    .then(() => {
      if (queueTails.get(name) === ended) queueTails.delete(name);
    });
  queueTails.set(name, ended);
  return result;
}
