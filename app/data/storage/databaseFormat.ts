import { delay } from '#app/helpers/async/delay.ts';
import type { DatabasePiece } from '#app/types/database.ts';

/**
 * The two stored forms of a database: one JSON text, or pieces that are serialized and parsed one at a time, so
 * that a large database does not block input.
 */

/**
 * The format of the records that the syncs store. Raise it when a sync keeps another field: each database is then
 * synced in full once, and opens as it is until then.
 */
export const dataFormat = 2;

export interface StoredCollection {
  name: string;
  uniqueField?: string | undefined;
  data: readonly unknown[];
}

const recordsPerPiece = 200;
const maxBusyMilliseconds = 8;

/** Returns a function to await between steps; it yields to the event loop when the steps have run for long. */
function timeSlicer(): () => Promise<void> {
  let startedAt = performance.now();
  return async () => {
    if (performance.now() - startedAt < maxBusyMilliseconds) return;
    await delay();
    startedAt = performance.now();
  };
}

/** A change made meanwhile may be missed, which is safe because every change is followed by its own save. */
export async function toPieces(collections: Iterable<StoredCollection>): Promise<DatabasePiece[]> {
  const yieldIfBusy = timeSlicer();
  const pieces: DatabasePiece[] = [];
  for (const { name, uniqueField, data } of collections) {
    // An empty collection gets a piece too, which keeps the order of the collections.
    for (let start = 0; start === 0 || start < data.length; start += recordsPerPiece) {
      if (start > 0) await yieldIfBusy();
      pieces.push({ name, uniqueField, records: JSON.stringify(data.slice(start, start + recordsPerPiece)) });
    }
  }
  return pieces;
}

export async function parsePieces(pieces: DatabasePiece[]): Promise<StoredCollection[]> {
  const yieldIfBusy = timeSlicer();
  const collections: StoredCollection[] = [];
  for (const { name, uniqueField, texts } of groupByCollection(pieces)) {
    const data: unknown[] = [];
    for (const text of texts) {
      await yieldIfBusy();
      data.push(...JSON.parse(text));
    }
    collections.push({ name, uniqueField, data });
  }
  return collections;
}

export function toText(pieces: DatabasePiece[]): string {
  const collections = groupByCollection(pieces).map(({ name, uniqueField, texts }) => {
    const head = JSON.stringify({ name, uniqueField }).slice(0, -1);
    return `${head},"data":[${texts.map((text) => text.slice(1, -1)).join()}]}`;
  });
  return `{"collections":[${collections.join()}]}`;
}

const escapeCharacter = (character: string) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`;

/**
 * Escapes what is beyond Latin-1 in a JSON text, unless it is a tenth of it. Browsers store a text that has no such
 * character in half the space, and read it in half the time.
 */
export function toLatin(json: string): string {
  const beyond = /[^\0-\xff]/g;
  // Stops early: a save would block the page for long if it looked at each character of a Greek or Chinese event.
  for (let room = json.length / 10; beyond.test(json); room--) if (room < 1) return json;
  return json.replace(beyond, escapeCharacter);
}

export const parseText = (text: string): StoredCollection[] => (text ? JSON.parse(text).collections : []);

function groupByCollection(pieces: DatabasePiece[]) {
  const groups: { name: string; uniqueField?: string; texts: string[] }[] = [];
  for (const { name, uniqueField, records } of pieces) {
    const last = groups.at(-1);
    if (last?.name === name) last.texts.push(records);
    else groups.push({ name, uniqueField, texts: [records] });
  }
  return groups;
}
