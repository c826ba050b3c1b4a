import '../texts/register.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import type { I18nResource } from '#app/types/texts.ts';

/** Checking the connection is no advice for a change that the server has refused. */
export const saveFailureTextKey = (error: unknown): string =>
  error instanceof Response && error.status < 500 ? 'actions.datanotsaved' : 'onlineform.savefailed';

/** Returns a rejection handler that tells the user that a change was not saved, and rejects again. */
export const reportSaveFailure =
  ({ translate }: I18nResource) =>
  (error: unknown): never => {
    renderToast(translate(saveFailureTextKey(error)), 'error');
    throw error;
  };

/** The same for a download. */
export const reportLoadFailure =
  ({ translate }: I18nResource) =>
  (error: unknown): never => {
    renderToast(translate('error.dataload'), 'error');
    throw error;
  };
