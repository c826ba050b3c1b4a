/*
 * Computes search results the slow way, by testing each token of each record, so that the indexed
 * search can be compared with it. `scoreOf` adds up the phrase, the raw tokens and then the
 * standard tokens, in the same order as `scoreRecords`, because another order could change the
 * last digit of a sum. It has no variants for punctuation, ligatures or hyphens, so it suits terms
 * without them.
 */
import { type Pipeline, tokenize } from './pipeline.ts';
import {
  collectionKey,
  type IndexedCollection,
  type IndexedItem,
  type SearchResultItem,
  type TokenEntry,
} from './searchTypes.ts';

/** The scoring rules applied to every token of every record: the reference that `runSearch` must equal. */
export function plainSearch(
  typed: string,
  collections: IndexedCollection[],
  pipeline: Pipeline,
  rawPipeline: Pipeline,
): SearchResultItem[] {
  const standard = pipeline.runAll(tokenize(typed));
  // Each step holds a token and its factors: equal and contained in the record itself, then equal
  // and contained in linked records.
  const steps = [
    ...rawPipeline.runAll(tokenize(typed)).map((token) => [token, 1, 0.8, 0.5, 0.3] as const),
    ...standard.map((token) => [token, 0.7, 0.5, 0.3, 0.1] as const),
  ];

  function scoreOf(record: IndexedItem, collection: IndexedCollection): number {
    let score = 0;
    const add = ({ fields }: TokenEntry, factor: number) => {
      for (const { occurences, weight } of fields) score += factor * occurences * weight;
    };
    const match = ({ tokens }: IndexedItem, token: string, equal: number, contains: number) => {
      for (const [key, entry] of tokens)
        if (key.includes(token)) add(entry, key === token ? equal : contains);
    };
    // Filtering the target's records, not the stubs, counts a record once even if a field lists it
    // twice.
    const linked = (collection.indexedFields ?? []).flatMap(({ key, linkTo }) => {
      const stubs = record.item[key];
      if (!linkTo || !Array.isArray(stubs)) return [];
      const ids = stubs.map(({ id }) => id);
      return collections
        .filter(({ id, type }) => id === linkTo || type === linkTo)
        .flatMap(({ indexedItems }) => indexedItems.filter(({ item }) => ids.includes(item.id)));
    });

    const count = standard.length;
    // A single word is no phrase and skips this loop. Two words give a factor of 10 when the
    // phrase equals the typed text, otherwise 4 / 3.
    for (const [phrase, entry] of count > 1 ? record.rawdata : []) {
      if (phrase.includes(standard.join(' '))) add(entry, phrase === typed ? 5 * count : (2 * count) / 3);
    }
    for (const [token, equal, contains, linkedEqual, linkedContains] of steps) {
      match(record, token, equal, contains);
      for (const other of linked) match(other, token, linkedEqual, linkedContains);
    }
    return score;
  }

  const byScore = (a: SearchResultItem, b: SearchResultItem) => b.score - a.score;
  // Sorting is stable, so equal scores keep the records' order, as in `bestPositions`. The 40 must
  // match the default limit in `runSearch`.
  return collections
    .flatMap((collection) =>
      collection.indexedItems
        .map((record) => ({
          item: record.item,
          source: collectionKey(collection),
          itemKind: collection.type,
          score: scoreOf(record, collection),
        }))
        .filter(({ score }) => score > 0)
        .sort(byScore)
        .slice(0, 40),
    )
    .sort(byScore);
}
