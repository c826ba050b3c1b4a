import { useId, useSyncExternalStore } from 'react';
import { useStore } from 'react-redux';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { AppStore } from '#app/types/state.ts';
import { actionQueue } from './appActionQueue.ts';
import './ActionQueueStatus.css';

const watchCount = (onChange: () => void) => actionQueue.queueCount$.subscribe(onChange);
const watchProcessing = (onChange: () => void) => actionQueue.queueProcessing$.subscribe(onChange);

/** How much the server hasn't received yet, with a button that sends it now. */
export function ActionQueueStatus() {
  const pending = useSyncExternalStore(watchCount, () => actionQueue.getQueueCount());
  const isProcessing = useSyncExternalStore(watchProcessing, () => actionQueue.queueProcessing !== undefined);
  const { dispatch, getState } = useStore() as AppStore;
  const labelId = useId();

  function run() {
    // The queue logs why it can't send, and keeps what it has.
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
