import { vi } from 'vitest';
import { globalSearchWorker } from '#lib/workers/search/globalSearchWorker.ts';
import type { SearchWorkerRequest } from '#lib/workers/search/searchTypes.ts';

/** Runs the real worker code, but only when the test calls `work`. */
class FakeWorker {
  onmessage?: (message: { data: unknown }) => void;
  onerror?: (error: Event) => void;
  isTerminated = false;
  readonly #queue: SearchWorkerRequest[] = [];
  readonly #receive = globalSearchWorker((data) => this.onmessage?.({ data }));

  postMessage(request: SearchWorkerRequest) {
    this.#queue.push(structuredClone(request));
  }

  terminate() {
    this.isTerminated = true;
  }

  /** Handles the waiting messages, or the first ones only. */
  work(count = this.#queue.length) {
    if (!this.isTerminated) for (const request of this.#queue.splice(0, count)) this.#receive(request);
  }
}

/** Returns the list of the workers started from now on, and mutes the search's log. */
export function stubWorkers(): FakeWorker[] {
  for (const method of ['debug', 'warn', 'time', 'timeEnd'] as const)
    vi.spyOn(console, method).mockReturnValue();
  const workers: FakeWorker[] = [];
  vi.stubGlobal(
    'Worker',
    class extends FakeWorker {
      constructor() {
        super();
        workers.push(this);
      }
    },
  );
  return workers;
}
