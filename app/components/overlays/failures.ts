import { isRefusal } from '#app/helpers/refusal.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { renderToast } from './renderToast.ts';

/** Checking the connection is no advice for a change that the server has refused, for which `refused` is the text. */
export const saveFailureTextKey = (error: unknown, refused = 'actions.datanotsaved'): string =>
  isRefusal(error) ? refused : 'onlineform.savefailed';

/** Returns a rejection handler that tells the user that a change was not saved, and rejects again. */
export const reportSaveFailure =
  ({ translate }: I18nResource, refused?: string) =>
  (error: unknown): never => {
    renderToast(translate(saveFailureTextKey(error, refused)), 'error');
    throw error;
  };

/** Tells the user that something could not be fetched. */
export function showLoadFailure({ translate }: I18nResource): void {
  renderToast(translate('error.dataload'), 'error');
}

/** Returns a rejection handler that does so, and rejects again. */
export const reportLoadFailure =
  (texts: I18nResource) =>
  (error: unknown): never => {
    showLoadFailure(texts);
    throw error;
  };
