import { type Random, randomFor } from './demo/random.ts';

/**
 * Writes the JSON of a response as years of editing and imports leave it, without changing what it says: null in place of
 * nothing, holes in the lists of templates, numbers as text, keys as numbers, and the programme's dates with the offset of
 * another zone. The same seed gives the same response.
 */

type Fields = Record<string, unknown>;

const isObject = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Here null is a value, the place in a list has a meaning, or a text is CSS. */
const literal = /^(val|value|or|where|conditionalClasses|itemsColors|answer|results|fontWeight)$/;
const hasTemplates = /template|livesession/;

/** The fields that the response's objects have, by the name that holds the objects. */
function fieldsByName(json: unknown): Map<string, Set<string>> {
  const known = new Map<string, Set<string>>();
  (function learn(value: unknown, name: string): void {
    if (Array.isArray(value)) for (const entry of value) learn(entry, name);
    if (!isObject(value)) return;
    const fields = known.get(name) ?? new Set();
    known.set(name, fields);
    for (const [field, entry] of Object.entries(value)) {
      fields.add(field);
      learn(entry, field);
    }
  })(json, '');
  return known;
}

function untidyNumber(value: unknown): unknown {
  if (typeof value === 'number') return String(value);
  return typeof value === 'string' && /^[1-9]\d{0,8}$/.test(value) ? Number(value) : value;
}

const wallClock = /^\d{4}-\d\d-\d\dT[\d:.]+$/;
const twoHours = 7_200_000;

/** The demo's events are in the time zone of the machine. */
const withOtherOffset = (date: string): string =>
  new Date(new Date(date).getTime() + twoHours).toISOString().replace('Z', '+02:00');

const isProgrammeDate = (field: string, value: unknown): value is string =>
  /^(start|end)Date$/.test(field) && typeof value === 'string' && wallClock.test(value);

export function untidy(path: string, json: unknown, seed: string): unknown {
  const known = fieldsByName(json);
  const random: Random = randomFor(`${seed} ${path}`);
  const hasHoles = hasTemplates.test(path);
  return (function write(value: unknown, name: string): unknown {
    if (Array.isArray(value)) {
      const entries = value.map((entry) => write(entry, name));
      if (hasHoles && name && random.chance(0.5)) entries.splice(random.int(0, entries.length), 0, null);
      return entries;
    }
    if (!hasHoles && isProgrammeDate(name, value)) return withOtherOffset(value);
    if (!isObject(value)) return untidyNumber(value);
    const written = Object.entries(value).map(([field, entry]) => [
      field,
      literal.test(field) ? entry : write(entry, field),
    ]);
    const absent = [...(known.get(name) ?? [])].filter(
      (field) => !(field in value) && !literal.test(field) && random.chance(0.5),
    );
    return Object.fromEntries([...written, ...absent.map((field) => [field, null])]);
  })(json, '');
}
