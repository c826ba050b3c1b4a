import { useEffect } from 'react';
import { runExclusive } from '#app/helpers/async/runExclusive.ts';
import { whenIdle } from '#app/helpers/async/whenIdle.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { AppThunk } from '#app/types/state.ts';

/**
 * Downloads the files of the event's modules into the browser's cache without running them, so that a tab that loses
 * its network can still open every page. Dispatched once a page has opened: later calls fetch what failed before, or
 * what new templates name.
 */
export const prefetchModules = (): AppThunk => (_dispatch, getState) => {
  const listPath = document.querySelector<HTMLMetaElement>('meta[name="module-files"]')?.content;
  // Only a build has the list, and a phone shell has all files on the device.
  if (!listPath || isInShell()) return;
  const download = async () => {
    const { downloadModules } = await import('./downloadModules.ts');
    await downloadModules(listPath, getState());
  };
  whenIdle(() => {
    runExclusive('prefetchModules', download).catch((error) =>
      getLogger('Routing').info('some modules were not prefetched', error),
    );
  });
};

/** How long a page may take to open before the other modules compete with its own, in milliseconds. */
const openingTime = 3000;

/** For pages that don't tell when they have opened. */
export function usePrefetchedModules(pathname: string): void {
  const dispatch = useAppDispatch();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each page
  useEffect(() => {
    const timer = setTimeout(() => dispatch(prefetchModules()), openingTime);
    return () => clearTimeout(timer);
  }, [pathname, dispatch]);
}
