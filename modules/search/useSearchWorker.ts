import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import type { EventState } from '#app/types/state.ts';
import {
  getReadyState,
  initIfNecessary,
  noServiceWorker,
  onReadyState,
  terminateIf,
} from './globalSearchService.ts';

/** An exiting page stays mounted during its transition, so two search blocs may share the worker. */
let mountedBlocs = 0;

/** Runs the worker for as long as a search bloc is mounted. Returns whether the index can be searched. */
export function useSearchWorker(language: string | null, event: EventState): boolean {
  useEffect(() => initIfNecessary(language, event), [language, event]);

  const stop = useEffectEvent(() => terminateIf(language, event));
  useEffect(() => {
    mountedBlocs++;
    return () => {
      if (--mountedBlocs === 0) stop();
    };
  }, []);

  return useSyncExternalStore(onReadyState.subscribe, getReadyState) || noServiceWorker;
}
