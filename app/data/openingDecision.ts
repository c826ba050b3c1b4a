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
