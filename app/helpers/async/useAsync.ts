import { type DependencyList, useCallback, useEffect, useMemo, useState } from 'react';
import { getLogger } from '../logging.ts';
import { latestOnly } from './latestOnly.ts';

export interface AsyncOptions {
  /** While false, nothing is loaded and the status is "idle". */
  enabled?: boolean;
  /** Keeps the last loaded value until the next one replaces it, so that a refresh does not blank the view. */
  keepPrevious?: boolean;
  /** Replaces the default logging of a failure. */
  onError?(error: unknown): void;
}

export type AsyncState<T> = { retry(): void } & (
  | { status: 'idle' | 'loading'; value: T | undefined; error?: undefined }
  | { status: 'success'; value: T; error?: undefined }
  | { status: 'error'; value: T | undefined; error: unknown }
);

type Outcome<T> = { request: object } & (
  | { status: 'success'; value: T }
  | { status: 'error'; value: T | undefined; error: unknown }
);

/** The retries of everything on the screen that has failed. */
const failed = new Set<() => void>();

/** For retry buttons: what keeps one request from the network has mostly failed others, some of which have no button. */
export function retryAllFailed(): void {
  for (const retry of failed) retry();
}

const logFailure = (error: unknown) => getLogger('UI').error('loading failed', error);

/**
 * Runs `load` on mount, when a dependency changes, on `retry`, and when the network returns after a failure. A
 * response that arrives after a newer request, or after unmounting, is dropped.
 */
export function useAsync<T>(
  load: () => Promise<T>,
  dependencies: DependencyList,
  { enabled = true, keepPrevious = false, onError = logFailure }: AsyncOptions = {},
): AsyncState<T> {
  const [attempt, setAttempt] = useState(0);
  const retry = useCallback(() => setAttempt((count) => count + 1), []);
  const [outcome, setOutcome] = useState<Outcome<T>>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller's dependencies are checked at the call
  const request = useMemo(() => ({ load, onError, enabled }), [...dependencies, enabled, attempt]);

  useEffect(() => {
    if (!request.enabled) return undefined;
    const latest = latestOnly();
    latest.run(
      request.load,
      (value) => setOutcome({ request, status: 'success', value }),
      (error) => {
        request.onError(error);
        setOutcome((previous) => ({ request, status: 'error', value: previous?.value, error }));
      },
    );
    return latest.cancel;
  }, [request]);

  const hasFailed = outcome?.request === request && outcome.status === 'error';
  useEffect(() => {
    if (!hasFailed) return undefined;
    failed.add(retry);
    window.addEventListener('online', retry);
    return () => {
      failed.delete(retry);
      window.removeEventListener('online', retry);
    };
  }, [hasFailed, retry]);

  // Derived while rendering, so that new dependencies are never rendered with the outcome of the old ones.
  const value = keepPrevious ? outcome?.value : undefined;
  if (outcome?.request !== request) return { status: enabled ? 'loading' : 'idle', value, retry };
  return outcome.status === 'success'
    ? { status: 'success', value: outcome.value, retry }
    : { status: 'error', value, error: outcome.error, retry };
}
