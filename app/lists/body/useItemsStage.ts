import { useEffect, useState } from 'react';

/** "deferred": only the items' empty boxes are rendered. "hidden": their content is, but is not visible yet. */
export type ItemsStage = 'deferred' | 'hidden' | 'shown';

const revealDelay = 20;

/** Defers the costly item templates, so that a change of page responds at once. */
export function useItemsStage(deferDelay: number): ItemsStage {
  const [stage, setStage] = useState<ItemsStage>(window.INITIAL_STATE ? 'shown' : 'deferred');
  useEffect(() => {
    if (stage === 'shown') return undefined;
    const isDeferred = stage === 'deferred';
    const timer = setTimeout(
      () => setStage(isDeferred ? 'hidden' : 'shown'),
      isDeferred ? deferDelay : revealDelay,
    );
    return () => clearTimeout(timer);
  }, [stage, deferDelay]);
  return stage;
}
