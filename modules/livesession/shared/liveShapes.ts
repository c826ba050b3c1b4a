import { isObject, label, listOf, number, type Shape, text } from '#app/data/requests/declaredShapes.ts';
import type { LiveSession } from './liveRecords.ts';

/** Not its properties: "background" is an area elsewhere. */
const style: Shape = (value) => (isObject(value) ? value : undefined);
const record: Shape = (value) => (isObject(value) ? withLiveFields(value) : undefined);
const records = listOf(record);

const fields = (shape: Shape, names: string): [string, Shape][] =>
  names.split(' ').map((name) => [name, shape]);

/** By the name of a field, which means the same in all documents of a live. */
const shapes = new Map([
  ...fields(records, 'liveSessionSteps items content'),
  ...fields(record, 'configuration secondScreen waitStep template attendeeBehavior secondScreenBehavior'),
  ...fields(record, 'transition enter leave display afterAnswer afterEnd layout header section background'),
  ...fields(record, 'config'),
  ...fields(style, 'style itemStyle'),
  ...fields(label, 'title question text html'),
  ...fields(number, 'maxSelected minSelection maxSelection timeout'),
  ...fields(text, 'id stepKind showAs backgroundImage customCSS customCSSClass src fontFamily scale'),
]);

function withLiveFields<T extends object>(value: T): T {
  for (const [name, entry] of Object.entries(value)) {
    const shape = shapes.get(name);
    if (shape) Object.assign(value, { [name]: shape(entry) });
  }
  return value;
}

/**
 * Holds the documents of a received live to their types, as all records are: a value of another type counts as absent,
 * and lists have no holes.
 */
export const withLiveShapes = (live: LiveSession): LiveSession => withLiveFields(live);
