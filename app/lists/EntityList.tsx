/*
 * Renders a list bloc from the props it is given: the body with filters, title, tabs and items,
 * and a separate header with search and tabs for small screens. Both entry points first pass their
 * props through `toViewProps`, and hand the resulting `list` object whole to the parts below. A
 * part that wants another page, tab or filter calls `list.requestChange`, which ends in the
 * `updateFilter` prop. No state is held here.
 */
import { classNames } from '#app/helpers/classNames.ts';
import { EntityListItems } from './body/EntityListItems.tsx';
import { EntityListTitle, ListFrame } from './body/ListFrame.tsx';
import { EntityListTabHeader } from './groups/EntityListTabHeader.tsx';
import type { EntityListProps, ListViewProps } from './listTypes.ts';
import { EntityListFilters } from './search/EntityListFilters.tsx';
import { GlobalActionButton } from './search/filterControls.tsx';
import { TextSearchBloc } from './search/TextSearchBloc.tsx';

function toViewProps({ blocState, updateFilter, ...props }: EntityListProps): ListViewProps | undefined {
  // Undefined as long as the bloc has no state; both callers then render nothing.
  return (
    blocState && {
      ...props,
      blocState,
      requestChange(change) {
        // The change is laid over the current state, so `{ currentPage: 2 }` keeps the group, page
        // size and filters. A key that is present but undefined overwrites too.
        const { currentGroup, currentPage, pageSize, filters } = { ...blocState, ...change };
        updateFilter(currentGroup, currentPage, pageSize, filters);
      },
    }
  );
}

function EntityListTabbed({ list }: { list: ListViewProps }) {
  return (
    <div className="entitylist-withtabs">
      <EntityListTabHeader list={list} />
      <div className="entitylist-group-items">
        <EntityListItems list={list} />
      </div>
    </div>
  );
}

/** The body of a list bloc: filters, tabs, pager and a page of items that can be swiped. */
export function EntityList(props: EntityListProps) {
  const list = toViewProps(props);
  if (!list) return null;
  const hasTabs = list.template.properties?.groupByOptions?.showAsTabs;
  return (
    <ListFrame list={list} contentCSSClass="listlayout listlayout-current">
      <EntityListFilters list={list} />
      <GlobalActionButton list={list} className="globalAction" />
      <EntityListTitle list={list} />
      <div className="bloc-content">
        {hasTabs ? <EntityListTabbed list={list} /> : <EntityListItems list={list} />}
      </div>
    </ListFrame>
  );
}

/** A list's search and tabs on small screens. Register it as the bloc's `headerComponent`. */
export function EntityListPageHeader(props: EntityListProps) {
  const list = toViewProps(props);
  if (!list) return null;
  const { filters } = list.template.properties ?? {};
  const hasSearch = Boolean(filters?.textsearch?.length || filters?.searchablefields?.length);
  // Without a search the header is still needed for the tabs, provided the state has groups.
  if (!hasSearch && !list.blocState.grouped) return null;
  const { themePreset } = list.bloctemplate;
  return (
    <div className={classNames('entitylist-pageheader bloctheme', themePreset && `bloctheme-${themePreset}`)}>
      {hasSearch && <TextSearchBloc list={list} className="filters-textsearch" />}
      <EntityListTabHeader list={list} fromPageHeader />
    </div>
  );
}
