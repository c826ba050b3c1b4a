/*
 * Loads the answer that the signed-in user has already given to a survey, and merges in answers
 * that still wait in this device's queue. The server's answer is the starting point, and the
 * queued ones about the same survey and subject are applied to it one after the other. Callers get
 * the async state, so they can wait for it or open the form at once.
 */
import { answersTo, fetchOwnAnswer } from '#app/data/endpoints/ownSurveyAnswer.ts';
import { fetchWithUnsent } from '#app/data/queue/unsentActions.ts';
import { type AsyncState, useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { mergeOver } from '#app/helpers/records/mergeChanges.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';

/**
 * A loaded value of undefined means that no earlier answer was found, or that there was nobody to
 * ask for.
 */
export type EarlierAnswer = AsyncState<OpenRecord | undefined>;

/** What the user has answered so far, on any device, about the same subject. */
export function useEarlierAnswer(
  { id: surveyId, template }: SurveyDefinition,
  scopeid: string | undefined,
  isWanted: boolean,
): EarlierAnswer {
  const rm = useAppSelector(({ event }) => event.requestManagers);
  const personId = useAppSelector(({ user }) => user.currentUser?.detail.id);
  return useAsync(
    async () => {
      if (!rm || !personId) return undefined;
      // Without a template there is no list of questions, and `answersTo` receives undefined
      // instead.
      const questions = template?.fields.map(({ key }) => key);
      const fetchAnswer = async () => {
        const answer = await fetchOwnAnswer(rm, surveyId, scopeid);
        return answer && answersTo(questions, answer);
      };
      const { response, unsent } = await fetchWithUnsent(rm.apiv2.eventId, fetchAnswer);
      // Each step receives the result of the one before, so the queue's order matters. Answers
      // about another survey or subject pass the result on unchanged. If the server has no answer,
      // the first match is merged over undefined.
      return unsent.reduce((answer, { type, payload }) => {
        const isAbout = type === 'surveyanswer' && payload.surveyId === surveyId;
        return isAbout && payload.relatedTo === scopeid
          ? mergeOver(payload.earlier, payload.answer, answer)
          : answer;
      }, response);
    },
    [rm, personId, surveyId, template, scopeid],
    {
      enabled: Boolean(personId) && isWanted,
      onError: (error) => getLogger('Data').error('error loading survey answers', error),
    },
  );
}
