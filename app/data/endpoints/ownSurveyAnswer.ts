import { sameId } from '#app/helpers/records/ids.ts';
import { mergeOver } from '#app/helpers/records/mergeChanges.ts';
import { isRefusedReading } from '#app/helpers/refusal.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { surveyAnswerApi } from './surveyAnswerApi.ts';

/** A person's only answer about a subject, which a new one replaces whole. */
export interface AnswerChange {
  answer: OpenRecord;
  /** What the changes were made to. Absent if the answer replaces none, and in the messages of earlier versions. */
  earlier?: OpenRecord | undefined;
  /** The keys of the survey's questions. Absent in the messages of earlier versions. */
  questions?: readonly string[] | undefined;
}

/** What a stored answer says to the survey's questions. Its id, dates and person are the platform's own. */
export const answersTo = (questions: readonly string[] | undefined, stored: OpenRecord): OpenRecord =>
  questions
    ? Object.fromEntries(questions.filter((key) => key in stored).map((key) => [key, stored[key]]))
    : stored;

/** One survey serves many sessions, and the server returns the person's answers about all of them. */
export async function fetchOwnAnswer(
  rm: RequestManagers,
  surveyId: string,
  relatedTo: string | null | undefined,
): Promise<OpenRecord | undefined> {
  const answers = await surveyAnswerApi.surveyAnswersDataSource(rm, surveyId).query({});
  return answers?.find((answer) => sameId(String(answer.relatedTo ?? ''), relatedTo ?? ''));
}

/** Sends the answer with what the person has answered elsewhere meanwhile. */
export async function sendOwnAnswer(
  rm: RequestManagers,
  surveyId: string,
  { answer, earlier, questions }: AnswerChange,
  date: Date | string,
  relatedToKind?: string | null,
  relatedTo?: string | null,
): Promise<unknown> {
  const latest =
    earlier &&
    (await fetchOwnAnswer(rm, surveyId, relatedTo).catch((error) => {
      if (!isRefusedReading(error)) throw error;
      return undefined;
    }));
  const merged = mergeOver(earlier, answer, latest && answersTo(questions, latest));
  return surveyAnswerApi.addSurveyAnswerLite(rm, surveyId, merged, date, relatedToKind, relatedTo);
}
