/*
 * Opens a survey in a modal and ties its validation to the sending: what the modal hands to
 * onValidate is dispatched as an answer to the same survey, with the same scope and scope id.
 */
import { actions } from '#app/core/messages/userMessageService.ts';
import type { AnswerChange } from '#app/data/endpoints/ownSurveyAnswer.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';
import type { Label } from '#app/types/texts.ts';
import { SurveyModal } from '../answering/SurveyModal.tsx';
import { sendSurveyAnswer } from '../answering/sendSurveyAnswer.ts';

export const surveysActions = {
  /** Opens the survey in a modal. The caller has checked that the user may answer. */
  showSurveyAction:
    (title: Label | undefined, survey: SurveyDefinition, scope?: string, scopeid?: string): AppThunk =>
    (dispatch) => {
      // Returning the result of dispatch lets the modal get at what the send returns.
      const onValidate = (change: AnswerChange) => dispatch(sendSurveyAnswer(survey, change, scope, scopeid));
      const props = { surveyDefinition: survey, scope, scopeid, onValidate };
      dispatch(actions.showModal(SurveyModal, title, props, 'appmodal-surveyanswer'));
    },
};
