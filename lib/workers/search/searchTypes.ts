import type { FilterExpression } from '#app/types/filters.ts';
import type { FieldTemplateRecord, OpenRecord } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';

export interface IndexedFieldSpec {
  key: string;
  /** The factor of every occurrence in this field; 1 by default. */
  weight?: number;
  /** The id or type of another collection. The field then lists `{ id }` stubs of its records. */
  linkTo?: string;
}

/** A searchable collection, as the event's configuration lists it. */
export interface GlobalSearchCollection {
  id?: string;
  /** "session", "speaker", "exhibitor" or "eventtheme". */
  type: string;
  enabled?: boolean;
  filter?: FilterExpression[];
  label?: LanguageBag;
  indexedFields?: IndexedFieldSpec[];
}

export interface CollectionToIndex extends GlobalSearchCollection {
  items: readonly OpenRecord[];
  template?: FieldTemplateRecord;
}

/** How often a token or a phrase occurs in each field of one record. */
export interface TokenEntry {
  fields: { key: string; occurences: number; weight: number }[];
}

export interface IndexedItem {
  item: OpenRecord;
  /** By reduced token, in order of first occurrence. */
  tokens: Map<string, TokenEntry>;
  /** By phrase: the reduced words of one text field, joined by spaces. */
  rawdata: Map<string, TokenEntry>;
}

/** One token in one field of one record. Flat, because a search may read tens of thousands of them. */
export interface Posting {
  token: string;
  occurences: number;
  weight: number;
  id: unknown;
  /** The record's index in `indexedItems`. */
  position: number;
}

export interface IndexedCollection extends CollectionToIndex {
  indexedItems: IndexedItem[];
  /** The tokens of all records, in record order. */
  postings: Posting[];
  /** Each distinct token, with its indices in `postings`. */
  vocabulary: { token: string; postings: number[] }[];
  /** For each field with `linkTo`: the positions of the records that refer to an id. */
  links: { linkTo: string; referrers: Map<unknown, number[]> }[];
}

export interface SearchIdentity {
  eventid: string | null | undefined;
  language: string | null;
}

export interface EventDataCache extends SearchIdentity {
  collections: IndexedCollection[];
}

export interface SearchRequest {
  id: string;
  searchterm?: string;
  options?: { maxItemsPerCollection?: number };
  /** By type, the ids of the records to leave out, however well they match. */
  hidden?: Record<string, readonly string[]>;
}

export interface SearchResultItem {
  item: OpenRecord;
  /** The key of the hit's collection. */
  source: string;
  itemKind: string;
  score: number;
}

export interface SearchResult {
  id: string;
  /** Highest score first. */
  items: SearchResultItem[];
  /** The keys of the collections that have hits. */
  from: string[];
}

export type SearchWorkerRequest =
  | { type: 'init'; data: SearchIdentity }
  | { type: 'index-collection'; data: CollectionToIndex }
  | { type: 'checkreadystate' }
  | { type: 'search'; data: SearchRequest };

export type SearchWorkerResponse =
  | { type: 'started' }
  | { type: 'readystate' }
  | { type: 'searchresult'; data: SearchResult | null | undefined };

export const collectionKey = ({ id, type }: GlobalSearchCollection): string => id || type;
