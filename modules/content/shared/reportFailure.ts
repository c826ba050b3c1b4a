import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import type { AppState } from '#app/types/state.ts';

/** Tells the user that what an action opens could not be fetched. */
export function reportFailure(state: AppState): void {
  renderToast(getI18nResource(state).translate('error.dataload'), 'error');
}
