/*
 * Describes a meeting record by listing its field names under the shape each must have, nested
 * lists included.
 */
import { date, label, listOf, recordOf } from './declaredShapes.ts';
import { account, person, timeslot } from './recordShapes.ts';

export const meeting = recordOf(
  [label, 'title description'],
  [date, 'startDate endDate meetingCreationDate lastContactDate'],
  [listOf(timeslot), 'timeslots'],
  [listOf(recordOf([person, 'person'], [account, 'exhibitorAccount'])), 'meetingPersons'],
);
