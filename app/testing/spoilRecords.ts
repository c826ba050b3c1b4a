import type { OpenRecord } from '#app/types/records.ts';
import { type Random, randomFor } from '#sandbox/demo/random.ts';

/** Makes holes in the records of a response, the same ones for the same seed. */

/** Fields that identify a record, or decide who may see it and whether it counts, and a survey's forms, which are templates. */
const kept =
  /^(id|entityName|.*Id|.*template|validFrom|lastUpdate(Date)?|allowNetworking|isRegistered|kinds|forKinds|roles|exhibitorAccounts|status)$/i;
/** The fields that integrations fill with another type, beside objects and lists. Others are only absent or null. */
const mistyped = /^(title|description|(first|last)?name|company|jobTitle|mail|.*Date|timeZone)$/;

const isObject = (value: unknown): value is OpenRecord => typeof value === 'object' && value !== null;

function oddValue(name: string, value: unknown, random: Random): unknown {
  const empty = [null, undefined];
  if (Array.isArray(value))
    return random.pick([...empty, 'text', {}, [null], [...value, null, { id: 'deleted' }]]);
  if (isObject(value)) return random.pick([...empty, 'text', 7, []]);
  return random.pick(mistyped.test(name) ? [...empty, '', 7, {}, ['text']] : empty);
}

/** Changes one field of the record, or of a record inside it. */
function spoilField(record: OpenRecord, random: Random): void {
  const names = Object.keys(record).filter((name) => record[name] !== null && !kept.test(name));
  if (names.length === 0) return;
  const name = random.pick(names);
  const value = record[name];
  const inner = Array.isArray(value) ? value[0] : value;
  if (isObject(inner) && random.chance(0.5)) spoilField(inner, random);
  else record[name] = oddValue(name, value, random);
}

/** Everything at once, since there is one event only. */
function spoilEvent(event: OpenRecord, random: Random): void {
  const { global } = event.configuration as { global: OpenRecord };
  event.timeZone = random.pick([null, 7, 'Europe/Pariss', 'Romance Standard Time']);
  event[random.pick(['startDate', 'endDate'])] = random.pick([null, 'soon', {}]);
  event[random.pick(['title', 'description'])] = random.pick([null, 7, []]);
  global[random.pick(['supportedLanguages', 'defaultLanguage'])] = random.pick([null, [], [null], {}]);
}

/** Templates and settings come from the organiser's editors, not from people and integrations. */
const notRecords = /template|\/keys/;

/** Spoils some of the response's records and adds the ids that they name to `spoilt`. */
export function spoilRecords(seed: string, path: string, response: unknown, spoilt: Set<string>): void {
  if (notRecords.test(path)) return;
  const random = randomFor(`${seed} ${path}`);
  function spoil(value: unknown): void {
    if (Array.isArray(value)) value.forEach(spoil);
    else if (!isObject(value)) return;
    else if ('tinyUrl' in value && 'configuration' in value) spoilEvent(value, random);
    else if (typeof value.id !== 'string') Object.values(value).forEach(spoil);
    else if (random.chance(0.3)) {
      for (const field of Object.values(value)) {
        const id = isObject(field) ? field.id : field;
        if (typeof id === 'string') spoilt.add(id);
      }
      spoilField(value, random);
    }
  }
  spoil(response);
}
