import type { ListInputs } from '#app/lists/blocs/listFeature.ts';
import {
  type EntitySortSpec,
  getEntityPredicate,
  sortEntities,
} from '#app/lists/filters/entityFilterHelpers.ts';
import type { EntityListProperties } from '#app/lists/listTypes.ts';
import { SortAndFilterItems } from '#app/pages/items/SortAndFilterItems.ts';
import type { EventMessage } from '#app/types/records.ts';
import { getHomeEventMessages } from '../publishedMessages.ts';

export interface MessageSelection extends EntityListProperties {
  /** Applied in turn and before `sort`, so the last one decides and the earlier ones break its ties. */
  sorts?: EntitySortSpec[];
}

/** The published messages of the local database that pass the list's filters, in the list's order. */
export function filterEventMessages(inputs: ListInputs<MessageSelection>): EventMessage[] {
  const { user, i18n, data, filters, fieldTemplate, properties } = inputs;
  const messages = getHomeEventMessages(data).filter(
    getEntityPredicate(filters, fieldTemplate, properties.filters),
  );
  for (const sort of properties.sorts ?? []) sortEntities(messages, sort);
  return SortAndFilterItems(user, i18n, messages, properties);
}
