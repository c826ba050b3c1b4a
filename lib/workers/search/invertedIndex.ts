import { idKey } from '#app/helpers/records/ids.ts';
import type { CollectionToIndex, IndexedCollection, IndexedItem, Posting } from './searchTypes.ts';

/** Lookups from a token or a linked id to its records, so that a search only visits the records that match. */

function append<Key>(lists: Map<Key, number[]>, key: Key, value: number): void {
  const list = lists.get(key);
  if (list) list.push(value);
  else lists.set(key, [value]);
}

export function invertTokens(items: IndexedItem[]): Pick<IndexedCollection, 'postings' | 'vocabulary'> {
  const postings: Posting[] = [];
  const byToken = new Map<string, number[]>();
  items.forEach(({ item, tokens }, position) => {
    for (const [token, { fields }] of tokens) {
      for (const { occurences, weight } of fields) {
        append(byToken, token, postings.length);
        postings.push({ token, occurences, weight, id: item.id, position });
      }
    }
  });
  return { postings, vocabulary: Array.from(byToken, ([token, indices]) => ({ token, postings: indices })) };
}

export function invertLinks({ items, indexedFields }: CollectionToIndex): IndexedCollection['links'] {
  return (indexedFields ?? []).flatMap(({ key, linkTo }) => {
    if (!linkTo) return [];
    const referrers = new Map<unknown, number[]>();
    items.forEach((item, position) => {
      const stubs = item[key];
      if (!Array.isArray(stubs)) return;
      for (const id of new Set(stubs.map((stub) => idKey(stub?.id)))) append(referrers, id, position);
    });
    return [{ linkTo, referrers }];
  });
}

/** The postings whose token contains `text`, by record and then in the order of that record's tokens. */
export function findPostings({ vocabulary, postings }: IndexedCollection, text: string): Posting[] {
  const indices: number[] = [];
  for (const word of vocabulary) {
    if (word.token.includes(text)) for (const index of word.postings) indices.push(index);
  }
  const found: Posting[] = [];
  for (const index of new Uint32Array(indices).sort()) found.push(postings[index]!);
  return found;
}
