/*
 * Checks how statistics are paired with question definitions, how the share of yes is written and
 * how word scores become sizes.
 */
import { expect, test } from 'vitest';
import {
  normalizeScores,
  questionsOf,
  type SessionEvaluationData,
  sessionEvaluation,
  shareOfYes,
} from './surveyStats.ts';

// The null entry is dropped before positions count, so "renamed" comes second and gets "topic".
test('pairs a question with the definition of its key, or else of its position', () => {
  const fields = ['rating', 'topic', 'text'].map((key) => ({ key, type: 'text' }));
  const evaluation = { fields: { text: {}, unanswered: null, renamed: {} } };
  const questions = questionsOf(
    sessionEvaluation({ template: { fields }, evaluation }) as SessionEvaluationData,
  );
  expect(questions.map(({ survey }) => survey?.key)).toEqual(['text', 'topic']);
});

test.each([
  [{ trueCount: 3, falseCount: 1 }, 'en', '75.00%'],
  [{}, 'en', '0%'],
  [{ trueCount: 9, falseCount: 1 }, 'fr', '90,00 %'],
])('the share of yes in %o in "%s" is %s', (field, language, share) => {
  // French puts a special space before the percent sign.
  expect(shareOfYes(field, language).replace(/\s/, ' ')).toBe(share);
});

// Scores 2 and 4 have a range of 2: 4 * 0.8 / 2 = 1.6, so a size can exceed 1.
test.each([
  { scores: [1, 5], sizes: [0.2, 1] },
  { scores: [2, 4], sizes: [0.8, 1.6] },
  { scores: [3, 3], sizes: [0.5, 0.5] },
])('the scores $scores have the sizes $sizes', ({ scores, sizes }) => {
  expect(scores.map(normalizeScores(scores))).toEqual(sizes);
});
