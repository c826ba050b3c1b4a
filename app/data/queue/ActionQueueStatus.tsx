/*
 * Renders the number of unsent messages beside a button that starts a run. Count and running state
 * are both read straight from the shared actionQueue; its emitters merely tell React to read
 * again, so no copy is kept here.
 */
import { useId, useSyncExternalStore } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useAppStore } from '#app/helpers/storeHooks.ts';
import { actionQueue } from './appActionQueue.ts';
import './ActionQueueStatus.css';

/**
 * Kept outside the component because React subscribes anew whenever it is given a different
 * function.
 */
const watchCount = (onChange: () => void) => actionQueue.queueCount$.subscribe(onChange);
const watchProcessing = (onChange: () => void) => actionQueue.queueProcessing$.subscribe(onChange);

/** Shows the number of pending actions, with a button that sends them now. */
export function ActionQueueStatus() {
  const pending = useSyncExternalStore(watchCount, () => actionQueue.getQueueCount());
  const isProcessing = useSyncExternalStore(watchProcessing, () => actionQueue.queueProcessing !== undefined);
  const { dispatch, getState } = useAppStore();
  const labelId = useId();

  // A click while this user's run is under way joins that run and sends nothing twice.
  function run() {
    // The queue logs its own failures and keeps the unsent messages.
    actionQueue.processQueue(dispatch, getState).catch(() => {});
  }

  return (
    <div className="actionqueuestatus">
      <AppTextLabel id={labelId} i18n="actionqueuestatus.pending" inject={{ pending: String(pending) }} />
      <button
        type="button"
        className={`lightbtn btnprocessqueue${isProcessing ? ' processing' : ''}`}
        aria-labelledby={labelId}
        disabled={isProcessing}
        onClick={run}
      >
        <i className="velmar-sync" />
      </button>
    </div>
  );
}
