/**
 * The records of the servers are typed by hand (`app/types/records.ts`), and organisers' imports and integrations fill
 * them with holes and odd values. Each response is held to those types here: a built-in field of another type counts as
 * absent, and lists have no holes. Views then only have to expect what the types say, absent fields included.
 */

import { isRealDate, wallClockText } from '#app/helpers/eventTime.ts';

type OpenObject = Record<string, unknown>;

/** Returns the value as its field's type, or undefined. */
export type Shape = (value: unknown) => unknown;

export const isObject = (value: unknown): value is OpenObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const text: Shape = (value) => {
  if (typeof value === 'number') return String(value);
  return typeof value === 'string' ? value : undefined;
};

/** The app's own sentences contain people's names, and these marks would turn round the rest of the line. */
const directionMarks = /[\u202a-\u202e\u2066-\u2069]/g;

const ownName: Shape = (value) => (text(value) as string | undefined)?.replace(directionMarks, '');

const date: Shape = (value) => {
  if ((typeof value !== 'string' && typeof value !== 'number') || !isRealDate(value)) return undefined;
  return typeof value === 'number' ? new Date(value).toISOString() : value;
};

/** A text, or one for each language. */
export const label: Shape = (value) => {
  if (!isObject(value)) return text(value);
  for (const language of Object.keys(value)) value[language] = text(value[language]);
  return Object.values(value).some((entry) => entry !== undefined) ? value : undefined;
};

/** Organisers' own fields can have such a name too, so another value is left alone: reading from it does no harm. */
const record: Shape = (value) => (isObject(value) ? withDeclaredFields(value) : (value ?? undefined));

/** One value counts as a list of it: without their only kind, people and sessions would lose or gain rights. */
export const listOf =
  (shape: Shape): Shape =>
  (value) => {
    const entries = [value]
      .flat()
      .map(shape)
      .filter((entry) => entry !== undefined);
    return Array.isArray(value) || entries.length > 0 ? entries : undefined;
  };

const records = listOf((value) => (isObject(value) ? withDeclaredFields(value) : undefined));

/** Only the languages: the other sections, such as "speakers", have the names of lists. */
const configuration: Shape = (value) => {
  if (isObject(value) && 'global' in value) value.global = record(value.global);
  return value;
};

const partLists = ['blocs', 'content', 'fields'];

/** Editors leave holes in a template's lists of parts, where one was removed. */
const template: Shape = (value) => {
  if (Array.isArray(value)) return value.filter((part) => part !== null).map(template);
  if (isObject(value)) {
    for (const name of partLists) if (Array.isArray(value[name])) value[name] = template(value[name]);
    if ('template' in value) value.template = template(value.template);
  }
  return value;
};

const fields = (shape: Shape, names: string): [string, Shape][] =>
  names.split(' ').map((name) => [name, shape]);

/** By the name of a built-in field, which means the same in every record. */
const shapes = new Map([
  ...fields(ownName, 'firstname lastname company jobTitle'),
  ...fields(text, 'mail roomName timeZone defaultLanguage'),
  ...fields(label, 'title description name'),
  ...fields(date, 'startDate endDate dueDate answerDate creationDate statusDate messageDate userMessageDate'),
  ...fields(date, 'lastMessageDate meetingCreationDate lastContactDate scanDate participationDate'),
  ...fields(listOf(text), 'kinds forKinds roles networkingdomains supportedLanguages'),
  ...fields(records, 'timeslots speakers exhibitors sessions eventThemes exhibitorAccounts badgeQuotaInfos'),
  ...fields(records, 'meetingPersons participants liveSessionSteps recommandedContacts'),
  ...fields(record, 'person targetPerson thread lastMessage room exhibitor exhibitorAccount task event'),
  ['configuration', configuration],
  ['config', template],
]);

function withDeclaredFields(value: OpenObject): OpenObject {
  for (const name of Object.keys(value)) {
    const shape = shapes.get(name);
    if (shape) value[name] = shape(value[name]);
  }
  // Event dates have no offset. That of an event tells its time zone, which it names beside them.
  if (typeof value.timeZone === 'string') {
    for (const name of ['startDate', 'endDate']) {
      if (typeof value[name] === 'string') value[name] = wallClockText(value[name], value.timeZone);
    }
  }
  return value;
}

/** Changes a parsed response in place: one record, a list of records, or a page of them under `data` or `page`. */
export function withDeclaredShapes<T>(response: T): T {
  if (Array.isArray(response)) response.forEach(withDeclaredShapes);
  else if (isObject(response)) {
    withDeclaredFields(response);
    for (const page of [response.data, response.page]) {
      if (Array.isArray(page)) page.forEach(withDeclaredShapes);
    }
  }
  return response;
}
