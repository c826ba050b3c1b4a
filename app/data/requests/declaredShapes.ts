/**
 * The records of the servers are typed by hand (`app/types/records.ts`), and organisers' imports and integrations fill
 * them with holes and odd values. What a response brings is held to those types here, once: a value of another type
 * counts as absent, and lists have no holes. Views then only have to expect what the types say, absent fields included.
 */

type OpenObject = Record<string, unknown>;

/** Returns the value as its field's type, or undefined. */
type Shape = (value: unknown) => unknown;

const isObject = (value: unknown): value is OpenObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const text: Shape = (value) => {
  if (typeof value === 'number') return String(value);
  return typeof value === 'string' ? value : undefined;
};

const number: Shape = (value) => (typeof value === 'number' ? value : undefined);

const date: Shape = (value) =>
  typeof value === 'string' && !Number.isNaN(Date.parse(value)) ? value : undefined;

/** A text, or one for each language. */
const label: Shape = (value) => {
  if (!isObject(value)) return text(value);
  for (const language of Object.keys(value)) value[language] = text(value[language]);
  return value;
};

const record: Shape = (value) => (isObject(value) ? withDeclaredFields(value) : undefined);

const listOf =
  (shape: Shape): Shape =>
  (value) =>
    Array.isArray(value) ? value.map(shape).filter((entry) => entry !== undefined) : undefined;

const fields = (shape: Shape, names: string): [string, Shape][] =>
  names.split(' ').map((name) => [name, shape]);

/** By the name of a field, which means the same in every record. Organisers' own fields are theirs. */
const shapes = new Map([
  ...fields(
    text,
    'firstname lastname company jobTitle mail roomName location text status extendedFields timeZone',
  ),
  ...fields(label, 'title description name'),
  ...fields(number, 'quota registered placesAvailable likes score'),
  ...fields(
    date,
    'startDate endDate dueDate answerDate creationDate statusDate messageDate userMessageDate lastMessageDate ' +
      'meetingCreationDate lastContactDate scanDate participationDate',
  ),
  ...fields(listOf(text), 'kinds forKinds roles networkingdomains'),
  ...fields(
    listOf(record),
    'timeslots speakers exhibitors sessions eventThemes exhibitorAccounts badgeQuotaInfos meetingPersons participants',
  ),
  ...fields(record, 'person targetPerson thread lastMessage room exhibitor exhibitorAccount task'),
]);

function withDeclaredFields(value: OpenObject): OpenObject {
  for (const name of Object.keys(value)) {
    const shape = shapes.get(name);
    if (shape) value[name] = shape(value[name]);
  }
  return value;
}

/** Changes a parsed response in place: one record, a list of records, or a page of them under `data`. */
export function withDeclaredShapes<T>(response: T): T {
  if (Array.isArray(response)) response.forEach(withDeclaredShapes);
  else if (isObject(response)) {
    withDeclaredFields(response);
    if (Array.isArray(response.data)) response.data.forEach(withDeclaredShapes);
  }
  return response;
}
