/*
 * Assembles the props that a list's views render from. `useSharedListProps` derives them from the
 * definition, the bloc's props and its state, without effects of its own, so body and page header
 * can both use it. `useListBody` adds the hooks that keep the list running and the feature's own
 * props.
 */
import { useMemo } from 'react';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { getItemsProperties } from '#app/pages/itemsProperties.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { ListBlocProps } from '../listTypes.ts';
import type { ListControls } from './listFeature.ts';
import type { OpenList } from './openList.tsx';
import { useFetchPage, useFollowUrl, useListControls, useReselect } from './useListControls.ts';

/**
 * Used when a feature has no `useListProps`, so that the call below is unconditional.
 */
const noProps = () => ({});

/** The props that a list's body and page header share. */
export function useSharedListProps({ definition, props, state }: OpenList): ListBlocProps {
  const { itemPath, listPath, entityname, itemClassName, defaultAlign, defaultLayout } = definition;
  const { urlservice, template } = props;
  const { properties } = template;
  const { itemtemplate } = state;
  const hasLinks = itemPath && !properties?.disableClick;
  // Memoised, so the items get the same function at each render until one of its inputs changes.
  const linkto = useMemo(
    () => (hasLinks ? (item: OpenRecord) => urlservice.pageUrl(itemPath(item)) : undefined),
    [hasLinks, itemPath, urlservice],
  );
  const { itemsAlign, itemsLayout } = getItemsProperties(
    props.visualstate,
    properties,
    itemtemplate,
    defaultAlign,
    defaultLayout,
  );
  return {
    ...props,
    blocState: state,
    className: itemtemplate && getItemNode(itemtemplate, definition.unstyledClassName).listClass,
    itemClassName,
    itemsAlign,
    itemsLayout,
    linkto,
    pagerUrl: urlservice.pageUrl(listPath),
    templateProperties: properties?.templateProperties,
    entitySchema: findFieldTemplate(props.event.data, entityname),
  };
}

/** Runs a list: follows the URL, keeps the selection current and loads pages from a server. Returns the body's props. */
export function useListBody(list: OpenList): [ListBlocProps, ListControls] {
  const controls = useListControls(list);
  useFollowUrl(list);
  useReselect(list, controls);
  useFetchPage(list);
  const { useListProps = noProps } = list.definition;
  // The feature's props come last and replace shared ones of the same name. The shared ones are
  // still computed from the bloc's original template.
  return [{ ...useSharedListProps(list), ...useListProps(list.props, controls) }, controls];
}
