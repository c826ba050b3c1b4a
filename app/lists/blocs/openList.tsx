import type { ComponentType } from 'react';
import type { EntityListProperties } from '../listTypes.ts';
import type { ListFeatureProps, ListState } from './listFeature.ts';
import type { ListDefinition } from './listState.ts';

/** A list bloc whose `datainit` has run. What its feature adds to properties and state is of no concern here. */
export interface OpenList {
  definition: ListDefinition<EntityListProperties, unknown>;
  props: ListFeatureProps<EntityListProperties, unknown>;
  state: ListState<unknown>;
}

/** Makes a bloc component that renders `View` once the bloc has its state. */
export function whenOpen<Properties extends EntityListProperties, Extra>(
  definition: ListDefinition<Properties, Extra>,
  View: ComponentType<OpenList>,
): ComponentType<ListFeatureProps<Properties, Extra>> {
  return (props) => {
    const list = { definition, props, state: props.blocState } as OpenList;
    return props.blocState?.filters ? <View {...list} /> : null;
  };
}
