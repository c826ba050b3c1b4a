import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import type { AppState } from '#app/types/state.ts';

/** Tells the user that an action failed, where no view is left to show it. */
export function reportFailure(state: AppState): void {
  renderToast(getI18nResource(state).translate('error.unexpected'), 'error');
}
