import { type MouseEvent, useRef, useState } from 'react';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getI18nResource } from '#app/data/getI18nResource.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppStore } from '#app/helpers/storeHooks.ts';
import type { EventDetail } from '#app/types/records.ts';
import type { AppState } from '#app/types/state.ts';
import { loadCalendarScripts } from './saveCalendar.ts';

type Export = (event: EventDetail, state: AppState) => Promise<void>;

/** What the export components share. The scripts load when one is shown, so that a later export works offline. */
export function useCalendarExport() {
  const store = useAppStore();
  const isLoaded = Boolean(globalThis.ics && globalThis.timezoneInformations);
  const { status, retry } = useAsync(loadCalendarScripts, [], { enabled: !isLoaded });

  const [isBusy, setBusy] = useState(false);
  // A second click can come before the busy state has rendered.
  const isRunning = useRef(false);

  /** Turns an export into a click handler. The click does not reach an enclosing link, and is ignored while busy. */
  const onClickOf = (run: Export) => async (click: MouseEvent) => {
    click.preventDefault();
    click.stopPropagation();
    const state = store.getState();
    if (!state.event.detail || isRunning.current) return;
    isRunning.current = true;
    setBusy(true);
    await run(state.event.detail, state).catch((error) => {
      getLogger('UI').error('the export failed', error);
      renderToast(getI18nResource(state).translate('myagenda.exportfailed'), 'error');
    });
    isRunning.current = false;
    setBusy(false);
  };

  return {
    ready: isLoaded || status === 'success',
    /** Set when the scripts cannot be fetched. */
    retry: status === 'error' ? retry : undefined,
    isBusy,
    onClickOf,
  };
}
