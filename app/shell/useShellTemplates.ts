import { useMemo, useRef } from 'react';
import {
  getMobileFooter,
  getPageFooter,
  getPageHeader,
  getPageMenu,
  getVisualConfiguration,
  getWebmaster,
} from '#app/data/templateGetters.ts';
import type { EventState } from '#app/types/state.ts';

const getters = {
  visualConfiguration: getVisualConfiguration,
  webmasterConfiguration: getWebmaster,
  pageheader: getPageHeader,
  pagemenu: getPageMenu,
  pagefooter: getPageFooter,
  mobilefooter: getMobileFooter,
};

export type ShellTemplates = { [K in keyof typeof getters]?: NonNullable<ReturnType<(typeof getters)[K]>> };

/** The templates of an event's frame. A sync empties the database for a while: what was found is kept. */
export function useShellTemplates(event: EventState): ShellTemplates {
  const kept = useRef<ShellTemplates>({});
  return useMemo(() => {
    const found = Object.entries(getters)
      .map(([name, get]) => [name, get(event.data)] as const)
      .filter(([, template]) => template);
    kept.current = { ...kept.current, ...Object.fromEntries(found) };
    return kept.current;
  }, [event]);
}
