import { type AnswerChange, sendOwnAnswer } from '#app/data/endpoints/ownSurveyAnswer.ts';
import { surveyActions as queued } from '#app/data/queue/actions/surveyAnswerQueue.ts';
import { requireRequestManagers } from '#app/data/queue/queueAction.ts';
import { computedKeys } from '#app/forms/templates/computedProperties.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';

/** Resolves once the answer is queued or, for a survey that doesn't allow that, once the server has it. */
export const sendSurveyAnswer =
  (
    survey: SurveyDefinition,
    { answer, earlier }: AnswerChange,
    scope?: string,
    scopeid?: string,
  ): AppThunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    // The endpoint writes onto the record that it sends.
    const copy = { ...answer };
    if (survey.allowFireAndForget) {
      const computed = computedKeys(survey.formTemplate?.computedProperties);
      const questions = survey.template?.fields.filter(({ key }) => !computed.has(key));
      return dispatch(queued.sendSurvey(survey.id, copy, scope, scopeid, earlier, questions));
    }
    const rm = requireRequestManagers(getState);
    const questions = survey.template?.fields.map(({ key }) => key);
    return sendOwnAnswer(rm, survey.id, { answer: copy, earlier, questions }, new Date(), scope, scopeid);
  };
