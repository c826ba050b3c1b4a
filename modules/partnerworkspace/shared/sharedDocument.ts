import { date, label, recordOf } from '#app/data/requests/declaredShapes.ts';

/** A document that the organisers share with an exhibitor or a speaker. */
export const sharedDocument = recordOf(
  [date, 'startDate readDate'],
  [recordOf([label, 'title'], [date, 'publicationDate']), 'document'],
);
