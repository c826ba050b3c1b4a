/**
 * The records of the servers are typed by hand (`app/types/records.ts`), and organisers' imports and integrations fill
 * them with holes and odd values. Each endpoint holds its responses to the type of their records (`recordShapes.ts`): a
 * declared field of another type counts as absent, and its lists have no holes. What a type doesn't declare is somebody's
 * own field or answer, whatever its name, and stays as it came.
 */

import { isRealDate } from '#app/helpers/eventTime.ts';
import { tidyTemplate } from '#app/helpers/records/tidyTemplate.ts';

type OpenObject = Record<string, unknown>;

/** Returns the value as its field's type, or undefined. May change an object in place. */
export type Shape = (value: unknown) => unknown;

export const isObject = (value: unknown): value is OpenObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const text: Shape = (value) => {
  if (typeof value === 'number') return String(value);
  return typeof value === 'string' ? value : undefined;
};

export const number: Shape = (value) => {
  const parsed = typeof value === 'string' && value.trim() ? Number(value) : value;
  return Number.isFinite(parsed) ? parsed : undefined;
};

export const date: Shape = (value) => {
  if ((typeof value !== 'string' && typeof value !== 'number') || !isRealDate(value)) return undefined;
  return typeof value === 'number' ? new Date(value).toISOString() : value;
};

/** An object whose names are data, such as languages. */
export const mapOf =
  (shape: Shape): Shape =>
  (value) => {
    if (!isObject(value)) return undefined;
    for (const name of Object.keys(value)) {
      value[name] = shape(value[name]);
      if (value[name] === undefined) delete value[name];
    }
    return value;
  };

const bag = mapOf(text);

/** A text, or one for each language. One without any text is there to be filled, so it stays. */
export const label: Shape = (value) => bag(value) ?? text(value);

/** What organisers have built or set. */
export const template: Shape = (value) => tidyTemplate(value) ?? undefined;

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

/** A record with declared fields, given as their shapes and names. */
export const recordOf = (...fields: [Shape, names: string][]): Shape => {
  const shapes = fields.flatMap(([shape, names]) => names.split(' ').map((name) => [name, shape] as const));
  return (value) => {
    if (!isObject(value)) return undefined;
    for (const [name, shape] of shapes) if (name in value) value[name] = shape(value[name]);
    return value;
  };
};

/** Holds a response in place: one record, a list of records, or a page of them under `data` or `page`. */
export const withShape =
  (record: Shape) =>
  <T>(response: T): T => {
    const { data, page } = Object(response) as { data?: unknown; page?: unknown };
    for (const list of [[response], response, data, page]) if (Array.isArray(list)) list.forEach(record);
    return response;
  };
