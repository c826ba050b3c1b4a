import type { ListInputs } from '#app/lists/blocs/listFeature.ts';
import type { EntityListProperties } from '#app/lists/listTypes.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { entityFilter } from '../shared/entityFilter.ts';

/** Makes a list's selection from `filterSessions`, `filterSpeakers` or `filterExhibitors`. */
export const selectWith =
  <Item extends OpenRecord>(filter: ReturnType<typeof entityFilter<Item>>) =>
  ({ user, i18n, data, filters, fieldTemplate, properties }: ListInputs<EntityListProperties>): Item[] =>
    filter(user, i18n, data, filters, fieldTemplate, properties.filters, properties);
