/** Shares the main thread and the memory of a phone between the blocks of long lists. */

type Task = () => void;

/** In milliseconds per frame. What a slow phone can't do in that time waits for the next frame. */
const budget = 4;

const waiting = new Set<Task>();
let isScheduled = false;

function schedule(): void {
  isScheduled = true;
  requestAnimationFrame(takeTurns);
}

function takeTurns(): void {
  const end = performance.now() + budget;
  try {
    do {
      const [task] = waiting;
      if (!task) break;
      waiting.delete(task);
      task();
    } while (performance.now() < end);
  } finally {
    isScheduled = false;
    if (waiting.size) schedule();
  }
}

/** Runs the tasks of all callers in turn, in short slices of the coming frames. Returns a function that cancels. */
export function inSlices(task: Task): Task {
  waiting.add(task);
  if (!isScheduled) schedule();
  return () => void waiting.delete(task);
}

/** So many items stay rendered after they were scrolled away, for the browser's search and for scrolling back. */
const keptItems = 240;

/** The item counts of the blocks that were scrolled away, the one that left first at the front. */
const kept = new Map<Task, number>();

/** Calls `release` once too many items have been scrolled away after these. Returns a function that cancels. */
export function keepFor(itemCount: number, release: Task): Task {
  kept.set(release, itemCount);
  let total = [...kept.values()].reduce((sum, count) => sum + count, 0);
  for (const [releaseOldest, count] of kept) {
    if (total <= keptItems) break;
    total -= count;
    kept.delete(releaseOldest);
    releaseOldest();
  }
  return () => void kept.delete(release);
}
