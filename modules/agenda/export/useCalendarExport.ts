import '../texts/register.ts';
import type { MouseEvent } from 'react';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { useOneAtATime } from '#app/helpers/async/useOneAtATime.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppStore } from '#app/helpers/storeHooks.ts';
import type { EventDetail } from '#app/types/records.ts';
import type { AppState } from '#app/types/state.ts';
import { loadCalendarScripts } from './saveCalendar.ts';

/** Resolves with false if there was nothing to export. */
type Export = (event: EventDetail, state: AppState) => Promise<unknown>;

/** What the export components share. The scripts load when one is shown, so that a later export works offline. */
export function useCalendarExport() {
  const store = useAppStore();
  const isLoaded = Boolean(globalThis.ics && globalThis.timezoneInformations);
  const { status, retry } = useAsync(loadCalendarScripts, [], { enabled: !isLoaded });
  const { isBusy, run } = useOneAtATime();

  /** Turns an export into a click handler. The click does not reach an enclosing link, and is ignored while busy. */
  const onClickOf = (exportCalendar: Export) => (click: MouseEvent) => {
    click.preventDefault();
    click.stopPropagation();
    const state = store.getState();
    const { detail } = state.event;
    if (!detail) return;
    const { translate } = getI18nResource(state);
    run(() =>
      exportCalendar(detail, state).then(
        (isSaved) => {
          if (isSaved === false) renderToast(translate('myagenda.exportempty'));
        },
        (error) => {
          getLogger('UI').error('the export failed', error);
          renderToast(translate('myagenda.exportfailed'), 'error');
        },
      ),
    );
  };

  return {
    ready: isLoaded || status === 'success',
    /** Set when the scripts cannot be fetched. */
    retry: status === 'error' ? retry : undefined,
    isBusy,
    onClickOf,
  };
}
