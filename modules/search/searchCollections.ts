import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import type { EventConfiguration, OpenRecord } from '#app/types/records.ts';
import type { EventState } from '#app/types/state.ts';
import type { CollectionToIndex, GlobalSearchCollection } from '#lib/workers/search/searchTypes.ts';

interface GlobalSearchConfig {
  enabled?: boolean;
  collections?: GlobalSearchCollection[];
}

interface SearchableType {
  isOffered(configuration: EventConfiguration): boolean | undefined;
  records: 'sessions' | 'speakers' | 'exhibitors' | 'eventthemes';
  /** The name of its field template. */
  entityName: string;
  /** The route of a record's page, without the id. */
  path: string;
}

export const searchableTypes = new Map(
  Object.entries<SearchableType>({
    session: {
      isOffered: ({ content }) => content?.hasSessions,
      records: 'sessions',
      entityName: 'session',
      path: 'session',
    },
    speaker: {
      isOffered: ({ content }) => content?.hasSpeakers,
      records: 'speakers',
      entityName: 'person',
      path: 'attendee',
    },
    exhibitor: {
      isOffered: ({ exhibitors }) => exhibitors?.hasExhibitors,
      records: 'exhibitors',
      entityName: 'exhibitor',
      path: 'partners',
    },
    eventtheme: {
      isOffered: ({ content }) => content?.hasEventThemes,
      records: 'eventthemes',
      entityName: 'eventtheme',
      path: 'eventtheme',
    },
  }),
);

/** The collections that the event lists for its search; none when the search is off. */
export function getConfiguration({ detail }: EventState): GlobalSearchCollection[] {
  const config = detail?.configuration?.companion?.globalSearch as GlobalSearchConfig | undefined;
  return (config?.enabled && config.collections) || [];
}

/** Adds their records and field template to the collections, and drops those that have nothing to index. */
export function prepareDataCollections(
  { detail, data }: EventState,
  collections: readonly GlobalSearchCollection[],
): CollectionToIndex[] {
  return collections.flatMap((collection) => {
    const type = searchableTypes.get(collection.type);
    if (!collection.enabled || !data || !type?.isOffered(detail?.configuration ?? {})) return [];
    const records: readonly OpenRecord[] = data[type.records].data;
    const items = records.filter(getPredicate(collection.filter));
    const template = findFieldTemplate(data, type.entityName);
    return template && items.length > 0 ? [{ ...collection, items, template }] : [];
  });
}

/** Grows when an event's records arrive late: a protected event has none until the user has signed in. */
export const countSearchableCollections = (event: EventState): number =>
  prepareDataCollections(event, getConfiguration(event)).length;
