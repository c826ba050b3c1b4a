/*
 * Takes a caller's answer to one of the event's surveys. The handler first checks that the survey
 * exists and admits the caller, then removes the answer that this one replaces, and stores the new
 * one last.
 */
import { ApiError, type FeatureRoutes } from '../routes.ts';

export const routes: FeatureRoutes = {
  event: {
    'POST survey/front/:surveyId/answer': ({ event, params, fields, caller }) => {
      const survey = event.get('survey', params.surveyId);
      if (!survey) throw new ApiError(404, `There is no survey "${params.surveyId}".`);
      if (caller.anonymous && !survey.allowAnonymous) {
        throw new ApiError(403, 'This survey is for signed-in people.');
      }
      const personId = caller.anonymous ? null : caller.accountId;
      // An anonymous answer has no person to match, so it is added beside the others even when the
      // survey allows one answer a person.
      if (personId && !survey.allowMultipleAnswers) {
        // A person's new answer on the same subject replaces the earlier one whole.
        const earlier = event
          .all('surveyanswer')
          .find(
            (answer) =>
              answer.surveyId === survey.id &&
              answer.personId === personId &&
              (answer.relatedTo ?? null) === (fields.relatedTo ?? null),
          );
        if (earlier) event.remove('surveyanswer', earlier.id);
      }
      // These keys follow the spread so that they override an id, survey or person sent among the
      // fields.
      return event.put('surveyanswer', { ...fields, id: undefined, surveyId: survey.id, personId });
    },
  },
};
