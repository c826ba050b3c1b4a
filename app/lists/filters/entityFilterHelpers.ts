/** The rules of a list's filters, for the features that list entities. */
export { parseQuery } from '#app/helpers/urls/queryString.ts';
export { getEntityPredicate } from './entityPredicate.ts';
export { getFiltersAsUrlParams, getFiltersFromUrlParams } from './filterQuery.ts';
export type * from './filterTypes.ts';
export { sortEntities } from './sortEntities.ts';
