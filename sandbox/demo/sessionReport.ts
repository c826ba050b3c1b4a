/** The attendance and the evaluations of a session, as its speakers and exhibitors see them. */
import type { Entity } from '../model.ts';
import type { Calendar } from './calendar.ts';
import { defineField } from './fields.ts';
import type { Config } from './templates/parts.ts';
import { type Bag, bag } from './text.ts';

const bestPart = defineField('best', 'selectlist', bag('What did you like best?', 'Qu’avez-vous préféré ?'), {
  values: {
    cases: bag('The case studies', 'Les études de cas'),
    method: bag('The method', 'La méthode'),
    debate: bag('The debate', 'Le débat'),
  },
});

/**
 * How many people gave each word. The scores add up to 28, the count of the question that uses
 * them.
 */
const words = {
  concret: 7,
  inspiring: 5,
  clair: 4,
  vivant: 3,
  useful: 3,
  dense: 2,
  drôle: 2,
  bold: 1,
  court: 1,
};

/**
 * Each pair joins a field with the statistics of its answers, whose numbers have to agree by hand:
 * the repartition of the rating adds up to 32, and its 136 points divided by 32 give the average
 * of 4.25.
 */
const questions: [{ key: string; labels: Bag }, Config & { count: number }][] = [
  [
    defineField('rating', 'number', bag('Your rating', 'Votre note')),
    { type: 'number', count: 32, average: 4.25, repartition: { 1: 1, 2: 1, 3: 3, 4: 11, 5: 16 } },
  ],
  [
    defineField('recommend', 'bool', bag('Would you recommend it?', 'La recommanderiez-vous ?')),
    { type: 'bool', count: 30, trueCount: 27, falseCount: 3 },
  ],
  [bestPart, { type: 'select', count: 28, repartition: { cases: 14, method: 8, debate: 6 } }],
  [
    defineField('word', 'text', bag('In a word', 'En un mot')),
    { type: 'text', count: 28, words: Object.entries(words).map(([term, score]) => ({ term, score })) },
  ],
];

export function sessionReport(id: string, attended: number, calendar: Calendar): Entity {
  // The evaluations received. The count of a question must not exceed it, since nullCount is the
  // difference: 30 answers leave 2 blank.
  const count = 32;
  const fields = questions.map(([{ key, labels }, stats]) => [
    key,
    { labels, nullCount: count - stats.count, ...stats },
  ]);
  // The evaluation repeats the average of the rating question, so the two have to change together.
  return {
    id,
    attended,
    template: { fields: questions.map(([definition]) => definition) },
    evaluation: {
      count,
      evaluation: 4.25,
      creationDate: calendar.at(0, '12:00'),
      fields: Object.fromEntries(fields),
    },
  };
}
