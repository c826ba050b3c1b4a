import { getLogger } from '#app/helpers/logging.ts';

/** What is known of the local data when an event or a root website opens. */
export interface LocalFreshness {
  /** Everything that the pages need is there. */
  complete: boolean;
  /** The data must be rebuilt from nothing. */
  fullSyncDue: boolean;
  /** The data is recent enough to be shown while it is rebuilt. */
  backgroundAllowed: boolean;
  /** The data is stale. */
  syncDue: boolean;
}

export type OpeningDecision = 'open' | 'openThenSync' | 'syncThenOpen';

export function openingDecision(data: LocalFreshness): OpeningDecision {
  const canOpen = data.complete && (!data.fullSyncDue || data.backgroundAllowed);
  if (!canOpen) return 'syncThenOpen';
  return data.syncDue ? 'openThenSync' : 'open';
}

/** The server won't give the content; any other failure means that it can't be reached now. */
const isRefusal = (error: unknown): boolean => error instanceof Response && error.status < 500;

/** How long old content waits for newer one, in milliseconds: a crowded network may never answer. */
const patience = 10_000;

/** What the first sync brings or, where the servers can't be reached, what the device holds, old as it is. */
export async function syncedOrStored<T>(sync: Promise<T>, stored: T, isComplete: boolean): Promise<T> {
  if (!isComplete) return sync;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const impatience = new Promise<T>((resolve) => {
    timer = setTimeout(resolve, patience, stored);
  });
  try {
    return await Promise.race([sync, impatience]);
  } catch (error) {
    if (isRefusal(error)) throw error;
    getLogger('Data').warn('the content opens as it is on the device', error);
    return stored;
  } finally {
    clearTimeout(timer);
  }
}
