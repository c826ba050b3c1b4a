/*
 * Makes up answers, results and published texts for a step, looked up by its kind in one table. A
 * kind without an entry, or an entry without the optional function, yields undefined, which
 * callers must accept. Choice samples are built from the step's own items, so they follow the
 * template as it is edited; the open text kinds use a fixed filler text.
 */
import type {
  AnswerBody,
  LiveAnswer,
  LiveSessionStep,
  OpenTextAnswer,
  StepResult,
} from '#modules/livesession/shared/liveRecords.ts';
import type { StepKind } from '#modules/livesession/shared/stepDocuments.ts';

/** Sample answers and results for the preview, since a step being edited has none. */

const fakeText =
  'Cyprum itidem insulam procul a continenti discretam et portuosam inter municipia crebra urbes duae faciunt claram Salamis et Paphus, altera Iovis delubris altera Veneris templo insignis.';

const firstWords = (count: number) => fakeText.split(' ').slice(0, count);

/**
 * `answers` stands for one attendee's input, `result` for the totals over all attendees, and
 * `published` for the texts fetched through the data source.
 */
interface Samples {
  answers(step: LiveSessionStep): AnswerBody[];
  result?(step: LiveSessionStep): StepResult;
  published?(step: LiveSessionStep): OpenTextAnswer[];
}

const choiceSamples: Samples = {
  answers({ template }) {
    // A `maxSelected` above the number of items is harmless, as `slice` stops at the end.
    const count = template?.multiselect ? (template.maxSelected ?? 0) : 1;
    return [{ selected: (template?.items ?? []).slice(0, count).map(({ id }) => id) }];
  },
  result({ template }) {
    const items = template?.items ?? [];
    // Keeps the totals from adding up to more than 100, however many items there are.
    let remainder = 100;
    const answers = items.map(({ id }, position) => {
      // Earlier items get more votes, so the bars differ. Five items aim at 30, 28, 26, 24 and 22;
      // after three of them 16 votes remain, so the last two get 16 and 0.
      const total = Math.min(Math.floor(100 / items.length) + 2 * (items.length - position), remainder);
      remainder -= total;
      return [id, { total }];
    });
    return { total: 100, answers: Object.fromEntries(answers) };
  },
};

const samples: Partial<Record<StepKind, Samples>> = {
  ClosedQuestion: choiceSamples,
  Keywords: choiceSamples,
  OpenTextKeyword: {
    answers: () => firstWords(5).map((keyword) => ({ keyword })),
    // Totals are drawn anew from 1 to 20 on each call, so a caller that needs a steady picture has
    // to keep the result.
    result: () => ({
      total: 10,
      keywords: firstWords(5).map((keyword, position) => ({
        id: `keyword${position}`,
        keyword,
        reduced: keyword,
        total: 1 + Math.floor(Math.random() * 20),
      })),
    }),
  },
  OpenTextQuestion: {
    answers: () => Array.from({ length: 5 }, () => ({ question: fakeText })),
    published: ({ id }) =>
      Array.from({ length: 10 }, (_none, position) => ({
        id: `answer${position}`,
        liveSessionStepId: id,
        answerDate: new Date().toISOString(),
        displayName: 'Alex Martin',
        answer: { question: fakeText },
      })),
  },
};

export const getUserFakeData = (step: LiveSessionStep): LiveAnswer[] | undefined =>
  samples[step.stepKind]?.answers(step).map((answer) => ({ liveSessionStepId: step.id, answer }));

export const getSecondScreenFakeData = (step: LiveSessionStep) => samples[step.stepKind]?.result?.(step);

/** Returns a stand-in for the data source's `getPublishedAnswers`. */
export function getSecondScreenFakePublished(step: LiveSessionStep) {
  // Computed here and not inside the returned function, so repeated fetches give the same records
  // with the same dates.
  const published = samples[step.stepKind]?.published?.(step);
  return async () => published;
}
