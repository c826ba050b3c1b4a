/** The controls that the filter panels of both generations share. */
import { type ComponentProps, useMemo } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { itemPredicate } from '#app/pages/items/SortAndFilterItems.ts';
import type { ListFiltersSchema } from '../filters/filterTypes.ts';
import type { ListViewProps } from '../listTypes.ts';
import { EntityFilters } from '../widgets/EntityFilters.tsx';

interface ListProps {
  list: ListViewProps;
}

/** The number of results over all groups. */
export const resultCount = ({ blocState }: ListViewProps) =>
  blocState.grouped?.totalCount ?? blocState.totalCount;

/**
 * The caller's attributes, including `ref` and the ARIA states, are spread first, so `type` and
 * `className` cannot be overridden from outside.
 */
export function ShowFiltersButton({ list, ...attributes }: ListProps & ComponentProps<'button'>) {
  // Counts the filters that hold a value, the text search among them: a search text, an undefined
  // day and one chosen field give a badge of 2.
  const count = Object.values(list.blocState.filters).filter(Boolean).length;
  return (
    <button {...attributes} type="button" className="showfilteraction clickable bloc-lighttext">
      <AppTextLabel i18n="actions.filter" />
      <span className="velmar-chevron-right" aria-hidden="true" />
      {count > 0 && <span className="badge bloc-accentbg">{count}</span>}
    </button>
  );
}

/**
 * `aria-live` lets screen readers announce the new count when a filter changes it. The count comes
 * from `resultCount`, since with tabs `blocState.totalCount` covers just the open group. The click
 * event is not passed on to `onClick`.
 */
export function DismissFiltersButton({
  list,
  separator,
  onClick,
}: ListProps & { separator: string; onClick(): void }) {
  const { translate, translateBag } = useI18nResource();
  return (
    <button type="button" className="filters-dismiss" aria-live="polite" onClick={() => onClick()}>
      {translate('content.result')}
      {separator}
      {resultCount(list)} {translateBag(list.template.properties?.itemslabel)}
    </button>
  );
}

/**
 * Returns null without a click handler, even if a title is set, so the panels can place it without
 * a check of their own.
 */
export function GlobalActionButton({ list, className }: ListProps & { className?: string }) {
  if (!list.globalActionClick) return null;
  return (
    <button type="button" className={className} onClick={list.globalActionClick}>
      {list.globalActionTitle}
    </button>
  );
}

/** A list's filter widgets. A change leads back to the first page. */
export function ListFilterWidgets({ list, schema }: ListProps & { schema: ListFiltersSchema | undefined }) {
  const { filterexpr } = list.template.properties ?? {};
  const { user } = list;
  // Built from the configured expression and the current user, and kept until one of them changes,
  // so that `EntityFilters` is not given a new function on each render. Undefined when no
  // expression is configured.
  const basePredicate = useMemo(
    () => (filterexpr ? itemPredicate(user, filterexpr) : undefined),
    [user, filterexpr],
  );
  // The page is reset together with the filters because the new result may be shorter: at page
  // index 4, a filter that leaves 12 items at 10 per page has just the indexes 0 and 1. The list's
  // own `entitySchema` goes before the page's field template.
  return (
    <EntityFilters
      event={list.event}
      basePredicate={basePredicate}
      filters={list.blocState.filters}
      entitySchema={list.entitySchema ?? list.page.context.fieldtemplate}
      filtersSchema={schema}
      onFiltersChanged={(filters) => list.requestChange({ currentPage: 0, filters })}
    />
  );
}
