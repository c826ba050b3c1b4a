/*
 * Turns the description of a list feature into a catalog entry. One definition goes to `datainit`,
 * which fills the bloc's state, and to both components, which render once that state has its
 * filters. A change made in the view comes back through `updateFilter` and ends in the
 * `requestChange` of the list's controls.
 */
import type { BlocCatalogEntry } from '#app/types/pages.ts';
import { EntityList, EntityListPageHeader } from '../EntityList.tsx';
import type { EntityListProperties, EntityListProps } from '../listTypes.ts';
import type { ListControls, ListFeature, ListState } from './listFeature.ts';
import { createDataInit } from './listState.ts';
import { type OpenList, whenOpen } from './openList.tsx';
import { useListBody, useSharedListProps } from './useListBody.ts';
import { useListControls } from './useListControls.ts';

const updateFilterOf =
  ({ requestChange }: ListControls): EntityListProps['updateFilter'] =>
  (currentGroup, currentPage, pageSize, filters) =>
    requestChange({ currentGroup, currentPage, pageSize, filters });

function ListBody(list: OpenList) {
  const [props, controls] = useListBody(list);
  return <EntityList {...props} updateFilter={updateFilterOf(controls)} />;
}

/**
 * Takes the shared props and the controls, but not `useListBody`: that would follow the URL,
 * reselect and fetch a second time beside the body.
 */
function ListPageHeader(list: OpenList) {
  return (
    <EntityListPageHeader
      {...useSharedListProps(list)}
      updateFilter={updateFilterOf(useListControls(list))}
    />
  );
}

/** Makes the catalog entry of a list bloc, to be passed to `registerBloc`. */
export function createListBloc<Properties extends EntityListProperties, Extra = unknown>(
  feature: ListFeature<Properties, Extra>,
): BlocCatalogEntry<Properties, ListState<Extra>> {
  const definition = { ...feature, isOlder: false };
  return {
    component: whenOpen(definition, ListBody),
    headerComponent: whenOpen(definition, ListPageHeader),
    datainit: createDataInit(definition),
    customCSSClass: 'entitylist',
    customPageCSSClass: 'entitylistpage',
  };
}
