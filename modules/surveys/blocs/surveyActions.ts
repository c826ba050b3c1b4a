/*
 * Decides whether a user may answer a survey, and opens it or prompts for the step that is
 * missing. Both public actions go through `open`, which relies on `missingStep`; `BlocSurvey` uses
 * the same check to hide itself. The rule therefore has to stay in that one function, or the two
 * would disagree.
 */
import { loginActions, registrationActions } from '#app/core/messages/userMessageService.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';
import { surveysActions } from '../shared/surveysActions.ts';
import { defaultSurvey } from './findSurvey.ts';

type Anchor = Element | null | undefined;

/** What the user must do before answering, if anything. */
export function missingStep(
  survey: SurveyDefinition,
  user: UserDetail | undefined,
): 'signIn' | 'register' | undefined {
  // Anonymous access outranks the other settings, so registration isn't checked for such a survey
  // even when the user is signed in.
  if (survey.allowAnonymous) return undefined;
  if (!user) return 'signIn';
  return survey.allowUnregistered || user.isRegistered ? undefined : 'register';
}

/**
 * `scopeid` precedes `scope` so that the scope can be omitted and default to the survey's own.
 * `evaluate` takes the two in the opposite order and swaps them.
 */
const open =
  (
    signInText: string,
    anchor: Anchor,
    survey: SurveyDefinition,
    scopeid?: string,
    scope = survey.scope,
  ): AppThunk =>
  (dispatch, getState) => {
    // The user is read at dispatch, so an action created before signing in still sees the current
    // user.
    switch (missingStep(survey, getState().user.currentUser?.detail)) {
      case 'signIn':
        return dispatch(loginActions.notifyRequireLogin(signInText, anchor));
      case 'register':
        return dispatch(
          registrationActions.notifyRequireRegistration('feedback.requireregistration', anchor),
        );
      default:
        return dispatch(surveysActions.showSurveyAction(survey.title, survey, scope, scopeid));
    }
  };

/** Open a survey, or prompt the user at the anchor to sign in or to register first. */
export const surveyActions = {
  evaluate: (anchor: Anchor, survey: SurveyDefinition, scope?: string, scopeid?: string): AppThunk =>
    open('survey.requirelogin', anchor, survey, scopeid, scope),

  // Opens the default survey of the event itself. Without event data or such a survey, nothing
  // happens.
  evaluateEvent:
    (anchor: Anchor): AppThunk =>
    (dispatch, getState) => {
      const { data } = getState().event;
      const survey = data && defaultSurvey(data, 'Event');
      if (survey) dispatch(open('feedback.requirelogin', anchor, survey));
    },
};
