import { wallClockText } from '#app/helpers/eventTime.ts';
import { tidyTemplate } from '#app/helpers/records/tidyTemplate.ts';
import { date, isObject, label, listOf, number, recordOf, type Shape, text } from './declaredShapes.ts';

/** The shapes of the records in `app/types/records.ts`, with the relations that a request may expand. */

/** The app's own sentences contain people's names, and these marks would turn round the rest of the line. */
const directionMarks = /[\u202a-\u202e\u2066-\u2069]/g;

const name: Shape = (value) => (text(value) as string | undefined)?.replace(directionMarks, '');
const texts = listOf(text);

// These refer to one another.
export const person: Shape = (value) => personFields(value);
export const session: Shape = (value) => sessionFields(value);
export const exhibitor: Shape = (value) => exhibitorFields(value);

export const account = recordOf([person, 'person'], [texts, 'roles'], [exhibitor, 'exhibitor']);

export const theme = recordOf(
  [label, 'title'],
  [texts, 'networkingdomains'],
  [listOf(session), 'sessions'],
  [listOf(exhibitor), 'exhibitors'],
);

export const timeslot = recordOf(
  [date, 'startDate endDate'],
  [text, 'roomName'],
  [recordOf([label, 'name']), 'room'],
);

const personFields = recordOf(
  [name, 'firstname lastname company jobTitle'],
  [text, 'mail'],
  [texts, 'kinds'],
  [listOf(session), 'sessions'],
  [listOf(account), 'exhibitorAccounts'],
);

const sessionFields = recordOf(
  [label, 'title description'],
  [listOf(timeslot), 'timeslots'],
  [texts, 'forKinds'],
  [number, 'quota registered placesAvailable'],
  [listOf(person), 'speakers'],
  [listOf(exhibitor), 'exhibitors'],
  [listOf(theme), 'eventThemes'],
);

const exhibitorFields = recordOf(
  [label, 'name'],
  [listOf(session), 'sessions'],
  [listOf(theme), 'eventThemes'],
  [listOf(account), 'exhibitorAccounts'],
  [listOf(recordOf([number, 'quota used'])), 'badgeQuotaInfos'],
);

const languages = recordOf([text, 'defaultLanguage'], [texts, 'supportedLanguages']);
const settings = recordOf([languages, 'global']);

/** Of an event or a website. */
export const withSettings = recordOf([(value) => settings(tidyTemplate(value)), 'configuration']);

const eventFields = recordOf([label, 'title description'], [date, 'startDate endDate'], [text, 'timeZone']);

export const event: Shape = (value) => {
  withSettings(eventFields(value));
  if (!isObject(value)) return undefined;
  // Event dates have no offset. One that has an offset tells the time in the zone that the event names beside it.
  const { timeZone } = value as { timeZone?: string };
  for (const field of ['startDate', 'endDate'])
    if (typeof value[field] === 'string') value[field] = wallClockText(value[field], timeZone);
  return value;
};
