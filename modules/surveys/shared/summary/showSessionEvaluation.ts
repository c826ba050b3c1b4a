import { actions } from '#app/core/messages/userMessageService.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { SessionEvaluationData } from './surveyStats.ts';

/** Loads the summary's code while its data is on the way. Resolves when the modal opens. */
export const showSessionEvaluation =
  (title: string, request: Promise<SessionEvaluationData | null>): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const [data, { SessionEvaluation }] = await Promise.all([request, import('./SessionEvaluation.tsx')]);
    dispatch(actions.showModal(SessionEvaluation, title, { data }));
  };
