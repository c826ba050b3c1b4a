/*
 * Compares the global search with MiniSearch, both for building an index and for single searches.
 * Two collections, sessions and speakers, are described once and indexed by either side with the
 * same tokenizer, pipeline and weights. Before any timing, some results of the global search are
 * checked against those of plainSearch. The searches then run on indexes built at load, with a
 * fixed set of terms taken from the data.
 */
import { deepStrictEqual } from 'node:assert';
import MiniSearch from 'minisearch';
import { bench, describe, vi } from 'vitest';
import type { OpenRecord } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { indexCollection } from '#lib/workers/search/indexCollection.ts';
import { tokenize } from '#lib/workers/search/pipeline.ts';
import { runSearch } from '#lib/workers/search/runSearch.ts';
import { createPipelines } from '#lib/workers/search/searchIndex.ts';
import type { CollectionToIndex } from '#lib/workers/search/searchTypes.ts';
import { plainSearch } from '#lib/workers/search/testPlainSearch.ts';
import { largeEvent } from './largeEvent.ts';

// Silences these three methods, so that writing to the console doesn't weigh on the timings. Other
// methods still print.
for (const method of ['debug', 'time', 'timeEnd'] as const) vi.spyOn(console, method).mockReturnValue();

const { sessions, speakers } = largeEvent;
const [pipeline, rawPipeline] = createPipelines('en');

function collection(type: string, items: OpenRecord[], weights: Record<string, number>): CollectionToIndex {
  // Session texts are given per language, those of speakers are plain.
  const isLocalizable = type === 'session';
  const fields = Object.keys(weights).map((key) => ({ key, type: 'text', isLocalizable }));
  const indexedFields = Object.entries(weights).map(([key, weight]) => ({ key, weight }));
  return { type, items, indexedFields, template: { entityName: type, template: { fields } } };
}

const sessionWeights = { title: 10, description: 1 };
const speakerWeights = { lastname: 5, firstname: 3, company: 2 };
const sources = [
  collection('session', sessions, sessionWeights),
  collection('speaker', speakers, speakerWeights),
];
// Makes sessions reachable through their linked speakers. It is added after the template was made
// from the weights, so the template has no such field.
sources[0]?.indexedFields?.push({ key: 'speakers', linkTo: 'speaker' });

const indexOurs = () => sources.map((source) => indexCollection('en', source, pipeline));

const english = (value: unknown) =>
  (typeof value === 'object' ? (value as LanguageBag | null)?.en : value) as string;
/**
 * "river" gives "river", "iver", "ver" and "er"; the last letter alone is left out. An empty token
 * gives an empty list.
 */
const suffixes = (token = '') => Array.from({ length: token.length - 1 }, (_, start) => token.slice(start));

/** Every suffix is indexed and searched by prefix, which finds substrings. It scores no linked records. */
function indexYardstick() {
  const boost = { ...sessionWeights, ...speakerWeights };
  // Sessions and speakers share this one index, so their ids must differ: MiniSearch throws on a
  // duplicate.
  const index = new MiniSearch<OpenRecord>({
    fields: Object.keys(boost),
    extractField: (record, key) => english(record[key]),
    tokenize: (text) => tokenize(text),
    processTerm: (word) => suffixes(pipeline.run(word)),
    searchOptions: { prefix: true, boost, processTerm: (word) => pipeline.run(word) },
  });
  index.addAll([...sessions, ...speakers]);
  return index;
}

/**
 * Holds the collections as indexOurs returns them, for the check and all timed searches.
 */
const cache = { eventid: 'large', language: 'en', collections: indexOurs() };
const yardstick = indexYardstick();
const ours = (searchterm: string) => runSearch({ id: '', searchterm }, cache, pipeline, rawPipeline);

/** Words, beginnings of words, whole titles, names and misses. */
const terms = Array.from({ length: 20 }, (_, step) => {
  const title = english(sessions[step * 241]?.title);
  const word = tokenize(title).at(-1) ?? '';
  const { firstname, lastname } = speakers[step * 149] ?? {};
  // Five terms per step, 100 in all. The last is a surname on odd steps and, on even ones, a word
  // with "zz" before it, meant to miss.
  return [word, word.slice(0, 3), title, `${firstname} ${lastname}`, step % 2 ? `${lastname}` : `zz${word}`];
}).flat();

// Checks the terms of the first two steps. A difference throws while the module loads, so no
// figures appear for a search with wrong results.
for (const term of terms.slice(0, 10)) {
  deepStrictEqual(ours(term)?.items, plainSearch(term, cache.collections, pipeline, rawPipeline));
}

/** One term per sample, so that the percentiles are those of single searches. */
function eachTerm(search: (term: string) => unknown) {
  // The counter runs on from sample to sample and wraps round: call 101 takes the first term
  // again.
  let next = 0;
  return () => void search(terms[next++ % terms.length] ?? '');
}

describe(`indexing ${sessions.length} sessions and ${speakers.length} speakers`, () => {
  const options = { iterations: 3, warmupIterations: 0 };
  bench('the global search', () => void indexOurs(), options);
  bench('yardstick: MiniSearch', () => void indexYardstick(), options);
});

describe(`one of ${terms.length} searches`, () => {
  // At least 500 samples, so each of the 100 terms comes up five times or more.
  const options = { iterations: 5 * terms.length };
  bench('the global search', eachTerm(ours), options);
  bench(
    'yardstick: MiniSearch',
    eachTerm((term) => yardstick.search(term)),
    options,
  );
});
