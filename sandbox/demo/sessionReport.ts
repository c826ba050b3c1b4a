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

const words = {
  concret: 19,
  inspiring: 15,
  clair: 12,
  vivant: 10,
  useful: 9,
  dense: 6,
  drôle: 5,
  bold: 4,
  court: 3,
};

const questions: [{ key: string; labels: Bag }, Config & { count: number }][] = [
  [
    defineField('rating', 'number', bag('Your rating', 'Votre note')),
    { type: 'number', count: 64, average: 4.25, repartition: { 1: 1, 2: 2, 3: 8, 4: 22, 5: 31 } },
  ],
  [
    defineField('recommend', 'bool', bag('Would you recommend it?', 'La recommanderiez-vous ?')),
    { type: 'bool', count: 60, trueCount: 54, falseCount: 6 },
  ],
  [bestPart, { type: 'select', count: 58, repartition: { cases: 29, method: 17, debate: 12 } }],
  [
    defineField('word', 'text', bag('In a word', 'En un mot')),
    { type: 'text', count: 47, words: Object.entries(words).map(([term, score]) => ({ term, score })) },
  ],
];

export function sessionReport(id: string, attended: number, calendar: Calendar): Entity {
  const count = 64;
  const fields = questions.map(([{ key, labels }, stats]) => [
    key,
    { labels, nullCount: count - stats.count, ...stats },
  ]);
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
