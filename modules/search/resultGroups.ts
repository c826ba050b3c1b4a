import type { OpenRecord, Person, Session } from '#app/types/records.ts';
import {
  collectionKey,
  type GlobalSearchCollection,
  type SearchResult,
} from '#lib/workers/search/searchTypes.ts';
import { isAllowed } from '#modules/content/shared/sessionHelpers.ts';

export interface ResultGroup {
  key: string;
  collection: GlobalSearchCollection;
  /** Best first. */
  items: OpenRecord[];
}

/** The hits that the person may see, by collection, in the order of the configuration. No group is empty. */
export function groupResults(
  result: SearchResult | undefined,
  collections: readonly GlobalSearchCollection[],
  person: Pick<Person, 'kinds'> | null | undefined,
): ResultGroup[] {
  const hits = (result?.items ?? []).filter(
    ({ item, itemKind }) => itemKind !== 'session' || isAllowed(item as Session, person),
  );
  // A disabled collection may share its key with an enabled one; of two enabled ones, the index keeps the last.
  const byKey = new Map(
    collections.filter(({ enabled }) => enabled).map((entry) => [collectionKey(entry), entry]),
  );
  return [...byKey].flatMap(([key, collection]) => {
    const items = hits.filter(({ source }) => source === key).map(({ item }) => item);
    return items.length > 0 ? [{ key, collection, items }] : [];
  });
}
