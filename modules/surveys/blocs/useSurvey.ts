import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';
import { fetchSurvey } from './findSurvey.ts';

/** The local survey, or else the server's. Only a survey that the bloc names by id can be fetched. */
export function useSurvey(local: SurveyDefinition | undefined, surveyId: string | undefined) {
  const rm = useAppSelector(({ event }) => event.requestManagers);
  const { value, status, retry } = useAsync(
    async () => (rm && surveyId ? fetchSurvey(rm, surveyId) : undefined),
    [rm, surveyId],
    {
      enabled: !local && Boolean(surveyId),
      onError: (error) => getLogger('Data').error('error loading surveys', error),
    },
  );
  return { survey: local ?? value, status, retry };
}
