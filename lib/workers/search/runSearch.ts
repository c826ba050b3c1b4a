import { idKey } from '#app/helpers/records/ids.ts';
import { findPostings } from './invertedIndex.ts';
import { type Pipeline, tokenize } from './pipeline.ts';
import {
  collectionKey,
  type EventDataCache,
  type IndexedCollection,
  type Posting,
  type SearchRequest,
  type SearchResult,
  type SearchResultItem,
} from './searchTypes.ts';

export const minSearchLength = 2;
const defaultMaxItemsPerCollection = 40;

/** What a token of the term counts in a record and in the records that it links to. */
const factors = {
  raw: { own: { equal: 1, contains: 0.8 }, linked: { equal: 0.5, contains: 0.3 } },
  standard: { own: { equal: 0.7, contains: 0.5 }, linked: { equal: 0.3, contains: 0.1 } },
};

interface Term {
  typed: string;
  /** The standard tokens in the order of their words. */
  phrases: string[][];
  raw: string[];
  standard: string[];
}

/** Dictation and copied names bring punctuation, with which a word is only found where the texts have it too. */
const withoutPunctuation = (word: string) => word.replace(/^[^\p{L}\p{N}]+|[^\p{L}\p{N}]+$/gu, '');

/** Keyboards have no "œ", and texts have it in some places only. */
const otherLigature = (word: string) =>
  word.replace(/œ|oe/gi, (letters) => (letters.length > 1 ? 'œ' : 'oe'));

/** "Rain-garden" also finds the phrase "rain garden", with an empty place for a stop word, as the records have it. */
const partedPhrases = (words: readonly string[], pipeline: Pipeline) =>
  words.map((word) => tokenize(word.replace(/[‐‑–-]/g, ' '), (part) => pipeline.run(part) ?? ''));

type FindPostings = (collection: IndexedCollection, token: string) => Posting[];

/** A token is looked up as raw and as standard token, and again for each collection that links to this one. */
function cachedLookup(): FindPostings {
  const cache = new Map<IndexedCollection, Map<string, Posting[]>>();
  return (collection, token) => {
    const byToken = cache.get(collection) ?? new Map<string, Posting[]>();
    const postings = byToken.get(token) ?? findPostings(collection, token);
    cache.set(collection, byToken.set(token, postings));
    return postings;
  };
}

/**
 * Scores every record, by position. The parts of a score are always added in the same order: floating-point sums
 * depend on it, and equal scores would otherwise differ in the last digit and swap places.
 */
function scoreRecords(
  collection: IndexedCollection,
  collections: IndexedCollection[],
  term: Term,
  find: FindPostings,
): Float64Array {
  const scores = new Float64Array(collection.indexedItems.length);

  function scorePhrase(tokens: string[]) {
    const phrase = tokens.join(' ');
    // A record that holds the phrase holds each of its tokens, so the rarest one gives the candidates.
    const candidates = tokens
      .filter(Boolean)
      .map((token) => find(collection, token))
      .reduce((a, b) => (b.length < a.length ? b : a));
    for (const position of new Set(candidates.map((posting) => posting.position))) {
      for (const [text, { fields }] of collection.indexedItems[position]!.rawdata) {
        if (!text.includes(phrase)) continue;
        const factor = text === term.typed ? 5 * tokens.length : (2 * tokens.length) / 3;
        for (const { occurences, weight } of fields) scores[position]! += factor * occurences * weight;
      }
    }
  }

  function scoreToken(searched: string, { own, linked }: typeof factors.raw) {
    for (const { token, occurences, weight, position } of find(collection, searched)) {
      scores[position]! += (token === searched ? own.equal : own.contains) * occurences * weight;
    }
    for (const { linkTo, referrers } of collection.links) {
      for (const target of collections.filter(({ id, type }) => id === linkTo || type === linkTo)) {
        for (const { token, occurences, weight, id } of find(target, searched)) {
          const part = (token === searched ? linked.equal : linked.contains) * occurences * weight;
          for (const referrer of referrers.get(idKey(id as string)) ?? []) scores[referrer]! += part;
        }
      }
    }
  }

  for (const phrase of term.phrases) if (phrase.length > 1 && phrase.some(Boolean)) scorePhrase(phrase);
  for (const token of term.raw) scoreToken(token, factors.raw);
  for (const token of term.standard) scoreToken(token, factors.standard);
  return scores;
}

/** The positions of the highest positive scores, best first. Equal scores keep the records' order. */
function bestPositions(scores: Float64Array, count: number): number[] {
  const best: number[] = [];
  let threshold = 0;
  for (let position = 0; position < scores.length; position++) {
    const score = scores[position]!;
    if (!(score > threshold)) continue;
    best.splice(best.findLastIndex((other) => scores[other]! >= score) + 1, 0, position);
    if (best.length > count) best.pop();
    if (best.length === count) threshold = scores[best[count - 1]!]!;
  }
  return best;
}

/** Undefined when the term is too short to search for. */
export function runSearch(
  request: SearchRequest | null | undefined,
  { collections }: EventDataCache,
  pipeline: Pipeline,
  rawPipeline: Pipeline,
): SearchResult | undefined {
  if (!request?.searchterm || request.searchterm.length < minSearchLength) return undefined;
  const words = tokenize(request.searchterm);
  const plainWords = tokenize(words.map(withoutPunctuation).join(' '));
  const spellings = [words, plainWords, plainWords.map(otherLigature)];
  const phrases = new Map(spellings.map((spelling) => [spelling.join(' '), spelling]));
  const further = new Set(spellings.flat().filter((word) => !words.includes(word)));
  const searched = [...words, ...further];
  const term = {
    typed: request.searchterm,
    phrases: [
      ...[...phrases.values()].map((phrase) => pipeline.runAll(phrase)),
      ...partedPhrases(plainWords, pipeline),
    ],
    raw: rawPipeline.runAll(searched),
    standard: pipeline.runAll(searched),
  };
  const maxItems = request.options?.maxItemsPerCollection || defaultMaxItemsPerCollection;
  const find = cachedLookup();
  const hits = collections.flatMap((collection) => {
    const scores = scoreRecords(collection, collections, term, find);
    const hidden = new Set<unknown>(request.hidden?.[collection.type]);
    if (hidden.size > 0) {
      for (const [position, { id }] of collection.items.entries()) if (hidden.has(id)) scores[position] = 0;
    }
    return bestPositions(scores, maxItems).map(
      (position): SearchResultItem => ({
        item: collection.items[position]!,
        source: collectionKey(collection),
        itemKind: collection.type,
        score: scores[position]!,
      }),
    );
  });
  const from = [...new Set(hits.map(({ source }) => source))];
  return { id: request.id, items: hits.sort((a, b) => b.score - a.score), from };
}
