/*
 * Reads a person's answers to a survey and posts a new one. `sendOwnAnswer` uses both in turn: it
 * looks up the latest answer, merges the changes over it and posts the result.
 */
import { type FrontDataSourceOptions, getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { path, postRecord } from './endpoints.ts';

export const surveyAnswerApi = {
  // The path names the survey but no subject, so `fetchOwnAnswer` picks the right answer by
  // `relatedTo` afterwards.
  surveyAnswersDataSource: (rm: RequestManagers, surveyId: string, options?: FrontDataSourceOptions) =>
    getFrontDataSource<OpenRecord>(rm.apiv2, path`surveyanswer/${surveyId}`, options),

  /** Mutates `answer` by adding its date and subject, because the caller stores the same object. */
  addSurveyAnswerLite: (
    rm: RequestManagers,
    surveyId: string,
    answer: OpenRecord,
    date: Date | string,
    relatedToKind?: string | null,
    relatedTo?: string | null,
  ) =>
    postRecord<unknown>(
      rm,
      path`survey/front/${surveyId}/answer`,
      Object.assign(answer, { creationDate: date, relatedTo, relatedKind: relatedToKind }),
    ),
};
