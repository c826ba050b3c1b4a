/*
 * Makes the catalog entry for blocs that still render with `AllEntitiesList`. State and controls
 * come from the same hooks as in the newer kind, but there is no header component.
 */
import type { BlocCatalogEntry } from '#app/types/pages.ts';
import type { EntityListProperties } from '../listTypes.ts';
import { AllEntitiesList } from '../older/AllEntitiesList.tsx';
import type { ListFeature, ListState } from './listFeature.ts';
import { createDataInit } from './listState.ts';
import { type OpenList, whenOpen } from './openList.tsx';
import { useListBody } from './useListBody.ts';

function OlderListBody(list: OpenList) {
  // The callback of this view carries no group, so `currentGroup` is left out of the change.
  const [props, { requestChange }] = useListBody(list);
  return (
    <AllEntitiesList
      {...props}
      updateFilter={(currentPage, pageSize, filters) => requestChange({ currentPage, pageSize, filters })}
    />
  );
}

/** Like `createListBloc`, for a bloc of the older generation. */
export function createOlderListBloc<Properties extends EntityListProperties, Extra = unknown>(
  feature: ListFeature<Properties, Extra>,
): BlocCatalogEntry<Properties, ListState<Extra>> {
  // With `isOlder`, `computeList` cuts the selected items into pages without grouping them.
  const definition = { ...feature, isOlder: true };
  return {
    component: whenOpen(definition, OlderListBody),
    datainit: createDataInit(definition),
    customCSSClass: 'allentities',
  };
}
