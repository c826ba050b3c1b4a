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

/** The templates of the frame of an event or a website. A sync empties the database for a while: what was found is kept. */
export function useShellTemplates(shown: EventState | RootWebsiteState): ShellTemplates {
  const kept = useRef<ShellTemplates>({});
  return useMemo(() => {
    const found = Object.entries(getters)
      .map(([name, get]) => [name, get(shown.data)] as const)
      .filter(([, template]) => template);
    kept.current = { ...kept.current, ...Object.fromEntries(found) };
    return kept.current;
  }, [shown]);
}
