/*
 * Reads the shell templates from a state slice and remembers the last ones found, so that the
 * shell keeps its header, menu and footers while the data is empty.
 */
import { useMemo, useRef } from 'react';
import {
  getMobileFooter,
  getPageFooter,
  getPageHeader,
  getPageMenu,
  getVisualConfiguration,
  getWebmaster,
} from '#app/data/storage/templateGetters.ts';
import type { EventState, RootWebsiteState } from '#app/types/state.ts';

const getters = {
  visualConfiguration: getVisualConfiguration,
  webmasterConfiguration: getWebmaster,
  pageheader: getPageHeader,
  pagemenu: getPageMenu,
  pagefooter: getPageFooter,
  mobilefooter: getMobileFooter,
};

export type ShellTemplates = { [K in keyof typeof getters]?: NonNullable<ReturnType<(typeof getters)[K]>> };

/**
 * Returns the shell templates of an event or a website. They are cached because a sync temporarily empties
 * the database.
 */
export function useShellTemplates(slice: EventState | RootWebsiteState): ShellTemplates {
  const cache = useRef<ShellTemplates>({});
  return useMemo(() => {
    // Missing templates are dropped here, because an undefined value would overwrite the cached
    // one in the merge below.
    const found = Object.entries(getters)
      .map(([name, get]) => [name, get(slice.data)] as const)
      .filter(([, template]) => template);
    // The merge makes a new object for each slice, so memoised consumers notice the change.
    cache.current = { ...cache.current, ...Object.fromEntries(found) };
    return cache.current;
  }, [slice]);
}
