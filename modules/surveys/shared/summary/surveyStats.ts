import { date, listOf, mapOf, number, recordOf, template } from '#app/data/requests/declaredShapes.ts';
import { numberText } from '#app/helpers/texts/numberText.ts';
import type { DateText, EntityFieldTemplate, EntityTemplate } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';

export interface SurveyFieldStats {
  /** "number", "text", "bool" or "select", in any case. */
  type?: string;
  labels?: LanguageBag;
  count?: number;
  /** The answers that leave the question empty. */
  nullCount?: number;
  average?: number | null;
  /** The number of answers by value. */
  repartition?: Record<string, number> | null;
  trueCount?: number;
  falseCount?: number;
  words?: { term: string; score: number }[] | null;
}

export interface SurveyStatsSummary {
  count?: number;
  /** The global score. */
  evaluation?: number | null;
  creationDate?: DateText;
  /** By question key. */
  fields?: Record<string, SurveyFieldStats> | null;
}

export interface SessionEvaluationData {
  template?: EntityTemplate | null;
  evaluation?: SurveyStatsSummary | null;
}

const fieldStats = recordOf(
  [number, 'count nullCount average trueCount falseCount'],
  [mapOf(number), 'repartition'],
  [listOf(recordOf([number, 'score'])), 'words'],
);

export const sessionEvaluation = recordOf(
  [template, 'template'],
  [
    recordOf([date, 'creationDate'], [number, 'count evaluation'], [mapOf(fieldStats), 'fields']),
    'evaluation',
  ],
);

export interface SurveyQuestion {
  name: string;
  field: SurveyFieldStats;
  /** The question's definition. */
  survey: EntityFieldTemplate | undefined;
}

/** Pairs by key first: a question without statistics would shift the positions of those after it. */
export function questionsOf({ template, evaluation }: SessionEvaluationData): SurveyQuestion[] {
  const definitions = template?.fields ?? [];
  return Object.entries(evaluation?.fields ?? {}).map(([name, field], position) => ({
    name,
    field,
    survey: definitions.find(({ key }) => key === name) ?? definitions[position],
  }));
}

export function shareOfYes(
  { trueCount = 0, falseCount = 0 }: SurveyFieldStats,
  language: string | null | undefined,
): string {
  const total = trueCount + falseCount;
  return total
    ? numberText(trueCount / total, language, 2, 'percent')
    : numberText(0, language, 0, 'percent');
}

/** Returns the function that turns a score into a relative size. Equal scores get the middle size. */
export function normalizeScores(scores: number[]): (score: number) => number {
  const range = Math.max(...scores) - Math.min(...scores);
  return (score) => (range > 0 ? (score * 0.8) / range : 0.5);
}
