import { useRef, useState } from 'react';

/** For actions of the user: while one is running, another one is ignored. */
export function useOneAtATime() {
  const [isBusy, setBusy] = useState(false);
  // A ref, because a second tap can arrive before the busy state has rendered.
  const running = useRef(false);

  /** Returns false if the task was ignored. A task is running while the promise that it returned is pending. */
  function run(task: () => unknown): boolean {
    if (running.current) return false;
    const result = task();
    if (result instanceof Promise) {
      running.current = true;
      setBusy(true);
      const end = () => {
        running.current = false;
        setBusy(false);
      };
      result.then(end, end);
    }
    return true;
  }
  return { isBusy, run };
}
