import { useEffect } from 'react';
import { appFile } from '#app/helpers/appFile.ts';
import { runExclusive } from '#app/helpers/async/runExclusive.ts';
import { whenIdle } from '#app/helpers/async/whenIdle.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { AppThunk } from '#app/types/state.ts';
import { modulesOfTemplates } from './modulesOfTemplates.ts';
import { neededFirst, neededLast, partnerScan, qrDecoder } from './prefetchedFiles.ts';

/**
 * Downloads the files of the event's modules into the browser's cache without running them, so that a tab that loses
 * its network can still open every page. It uses `fetch` rather than "modulepreload" links, because a browser remembers
 * a failed module and would then refuse to import it. The build lists the files (`tools/moduleFiles.ts`).
 */

let filesByModule: Record<string, string[] | undefined> | undefined;
const cached = new Set<string>();

async function download(path: string): Promise<Response> {
  const response = await fetch(appFile(path), { priority: 'low' });
  if (!response.ok) throw new Error(`${path} responds with status ${response.status}`);
  return response;
}

async function cache(path: string): Promise<void> {
  // A response is only cached once its body has been read.
  await (await download(path)).blob();
  cached.add(path);
}

async function prefetch(listPath: string, names: readonly string[]): Promise<void> {
  filesByModule ??= await (await download(listPath)).json();
  // One module at a time, which leaves connections free for what the user asks for.
  for (const name of names) {
    await Promise.all(filesByModule?.[name]?.filter((path) => !cached.has(path)).map(cache) ?? []);
  }
}

/** Dispatched once a page has opened: later calls fetch what failed before, or what new templates name. */
export const prefetchModules = (): AppThunk => (_dispatch, getState) => {
  const listPath = document.querySelector<HTMLMetaElement>('meta[name="module-files"]')?.content;
  // Only a build has the list, and a phone shell has all files on the device.
  if (!listPath || isInShell()) return;
  whenIdle(() => {
    const { event, rootwebsite, user } = getState();
    const templates = [event, rootwebsite].flatMap(({ data }) => data?.templates.data ?? []);
    const names = [...neededFirst, ...modulesOfTemplates(templates), ...neededLast];
    const isExhibitorStaff = Boolean(user.currentUser?.detail.exhibitorAccounts?.length);
    if (isExhibitorStaff && names.includes(partnerScan)) names.push(qrDecoder);
    runExclusive('prefetchModules', () => prefetch(listPath, names)).catch((error) =>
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
