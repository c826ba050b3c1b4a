import { actions } from '#app/core/messages/userMessageService.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';
import type { Label } from '#app/types/texts.ts';
import { SurveyAnswer } from '../answering/SurveyAnswer.tsx';
import { sendSurveyAnswer } from '../answering/sendSurveyAnswer.ts';

export const surveysActions = {
  /** Opens the survey in a modal. The caller has checked that the user may answer. */
  showSurveyAction:
    (title: Label | undefined, survey: SurveyDefinition, scope?: string, scopeid?: string): AppThunk =>
    (dispatch) => {
      const onValidate = (answer: OpenRecord) => dispatch(sendSurveyAnswer(survey, answer, scope, scopeid));
      const props = { surveyDefinition: survey, scope, scopeid, onValidate };
      dispatch(actions.showModal(SurveyAnswer, title, props, 'appmodal-surveyanswer'));
    },
};
