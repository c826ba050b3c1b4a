import { getLogger } from '#app/helpers/logging.ts';
import type { AppThunk } from '#app/types/state.ts';
import { actions as i18nActions } from '../texts/i18nService.ts';

/** Loads the language of the current event or website. The app still opens if the date locale fails to load. */
export const startTexts =
  (languageCode: string | null | undefined): AppThunk<Promise<void>> =>
  async (dispatch) => {
    try {
      await dispatch(i18nActions.autoinit(languageCode ?? ''));
    } catch (error) {
      getLogger('Data').error('cannot load the date locale', error);
    }
  };
