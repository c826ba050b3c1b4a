import { renderToast } from '#app/components/overlays/renderToast.ts';
import { StorageFullError } from '#app/data/storage/browserDatabaseAdapter.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { I18nResource } from '#app/types/texts.ts';

/** Logs a queue action that could not be stored, and tells the user unless the queue has done so. */
export function reportNotSaved({ translate }: I18nResource, what: string, error: unknown): void {
  getLogger('UI').error(what, error);
  if (!(error instanceof StorageFullError)) renderToast(translate('save.error'), 'error');
}

/** Resolves with a modal's code, or tells the user and resolves with undefined when it cannot be fetched. */
export async function loadOrReport<T>({ translate }: I18nResource, code: Promise<T>): Promise<T | undefined> {
  try {
    return await code;
  } catch (error) {
    getLogger('UI').error('cannot load a meeting modal', error);
    renderToast(translate('error.dataload'), 'error');
    return undefined;
  }
}
