export interface LatestOnly {
  /** Starts a task. Its outcome is reported unless another task has started, or `cancel` was called, since. */
  run<T>(task: () => Promise<T>, onSuccess: (value: T) => void, onError: (error: unknown) => void): void;
  /** Drops the outcome of the running task. The task itself is not aborted. */
  cancel(): void;
}

/** Guards against responses that arrive out of order: only the most recent task reports its outcome. */
export function latestOnly(): LatestOnly {
  let latest = 0;
  return {
    async run(task, onSuccess, onError) {
      const id = ++latest;
      let value: Awaited<ReturnType<typeof task>>;
      try {
        value = await task();
      } catch (error) {
        if (id === latest) onError(error);
        return;
      }
      if (id === latest) onSuccess(value);
    },
    cancel() {
      latest++;
    },
  };
}
