/*
 * Turns a collection of records into the form that the search reads. The requested fields are
 * first matched with the template, then each record's words and labels are reduced to tokens and
 * counted by field. The inverted lookups are built last, from the finished records. One reader
 * serves the whole collection, so a word is reduced only once.
 */
import { getEntityFieldValues } from '#app/helpers/records/entityFieldValues.ts';
import { plainSpelling } from '#app/helpers/texts/searchText.ts';
import type { EntityFieldTemplate, ValuesListEntry } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { invertLinks, invertTokens } from './invertedIndex.ts';
import { type Pipeline, tokenize } from './pipeline.ts';
import type { CollectionToIndex, IndexedCollection, IndexedItem, TokenEntry } from './searchTypes.ts';

const progressInterval = 50;

interface IndexedField {
  field: EntityFieldTemplate;
  weight: number;
}

interface Reader {
  /** The text of a label in the search's language, without fallback. */
  translate(label: unknown): unknown;
  reduce(word: string): string;
}

function createReader(language: string | null, pipeline: Pipeline): Reader {
  // Most words recur, and a lookup is far cheaper than the pipeline.
  const reduced = new Map<string, string>();
  return {
    // A label that is no object passes unchanged. A bag without this language gives undefined, and
    // the value is then not indexed.
    translate: (label) =>
      typeof label === 'object' ? (label as LanguageBag | null)?.[language ?? ''] : label,
    reduce(word) {
      let token = reduced.get(word);
      // Compares with undefined because an empty string is a valid cached result: it marks a stop
      // word, or a word that the operators reduced to nothing.
      if (token === undefined) {
        token = pipeline.run(word) ?? '';
        reduced.set(word, token);
      }
      return token;
    },
  };
}

function addOccurrence(
  entries: Map<string, TokenEntry>,
  token: string,
  { field, weight }: IndexedField,
): void {
  if (!token) return;
  // A token has one entry per record, with a counter for each field. Twice in a title and once in
  // a description gives two counters, 2 and 1.
  const entry = entries.get(token);
  const counted = entry?.fields.find(({ key }) => key === field.key);
  if (counted) counted.occurences++;
  else if (entry) entry.fields.push({ key: field.key, occurences: 1, weight });
  else entries.set(token, { fields: [{ key: field.key, occurences: 1, weight }] });
}

function indexField({ item, tokens, rawdata }: IndexedItem, indexed: IndexedField, reader: Reader): void {
  const { field } = indexed;
  const type = field.type?.toLowerCase();
  if (type === 'text' || type === 'multilinetext') {
    const value = item[field.key];
    const words = tokenize(field.isLocalizable ? reader.translate(value) : value, reader.reduce);
    for (const word of words) addOccurrence(tokens, word, indexed);
    // A stop word leaves an empty place, so a phrase never matches across it.
    addOccurrence(rawdata, words.join(' '), indexed);
  } else if (type === 'selectlist' || type === 'multiselectlist') {
    // The value may be a single entry or a list; wrapping and flattening treats both alike.
    for (const entry of [getEntityFieldValues(field, item)].flat()) {
      // A label is one token, however many words it has.
      const label = reader.translate((entry as ValuesListEntry | undefined)?.labels);
      if (typeof label === 'string') addOccurrence(tokens, reader.reduce(plainSpelling(label)), indexed);
    }
  }
}

/** Indexes a collection's records. A field that the entity's field template does not define is never indexed. */
export function indexCollection(
  language: string | null,
  collection: CollectionToIndex,
  pipeline: Pipeline,
): IndexedCollection {
  const { type, items, template, indexedFields } = collection;
  const timing = `SEARCH indexing collection ${type}`;
  console.debug(`SEARCH start indexing collection ${type}`);
  console.time(timing);

  // Fields missing from the template drop out here, and a field without a weight counts as 1.
  const fields = (indexedFields ?? []).flatMap(({ key, weight }): IndexedField[] => {
    const field = template?.template?.fields?.find((candidate) => candidate.key === key);
    return field ? [{ field, weight: weight ?? 1 }] : [];
  });
  const reader = createReader(language, pipeline);
  // Keeps one result per record, in the same order. Postings and links both store positions, the
  // former taken from this list and the latter from `items`, so filtering or sorting here would
  // make them point to different records.
  const indexedItems = items.map((item, position) => {
    if (position % progressInterval === 0) console.debug(`${timing} (${position}/${items.length})`);
    const indexed: IndexedItem = { item, tokens: new Map(), rawdata: new Map() };
    for (const field of fields) indexField(indexed, field, reader);
    return indexed;
  });
  const result = {
    ...collection,
    indexedItems,
    ...invertTokens(indexedItems),
    links: invertLinks(collection),
  };

  console.timeEnd(timing);
  return result;
}
