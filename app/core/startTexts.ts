import { getLogger } from '#app/helpers/logging.ts';
import type { AppThunk } from '#app/types/state.ts';
import { actions as i18nActions } from './i18nService.ts';

/** Speaks the languages of the current event or website. One whose dates can't be loaded is no reason to stay closed. */
export const startTexts =
  (languageCode: string | null | undefined): AppThunk<Promise<void>> =>
  async (dispatch) => {
    try {
      await dispatch(i18nActions.autoinit(languageCode ?? ''));
    } catch (error) {
      getLogger('Data').error('cannot load the date locale', error);
    }
  };
