import type { MouseEvent } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppStore } from '#app/helpers/storeHooks.ts';
import { useAsync } from '#app/helpers/useAsync.ts';
import type { EventDetail } from '#app/types/records.ts';
import type { AppState } from '#app/types/state.ts';
import { loadCalendarScripts } from './saveCalendar.ts';

type Export = (event: EventDetail, state: AppState) => Promise<void>;

/** What the export components share. The scripts load when one is shown, so that a later export works offline. */
export function useCalendarExport() {
  const store = useAppStore();
  const isLoaded = Boolean(globalThis.ics && globalThis.timezoneInformations);
  const { status } = useAsync(loadCalendarScripts, [], { enabled: !isLoaded });

  /** Turns an export into a click handler. The click does not reach an enclosing link. */
  const onClickOf = (run: Export) => (click: MouseEvent) => {
    click.preventDefault();
    click.stopPropagation();
    const state = store.getState();
    if (!state.event.detail) return;
    run(state.event.detail, state).catch((error) => getLogger('UI').error('the export failed', error));
  };

  return { ready: isLoaded || status === 'success', onClickOf };
}
