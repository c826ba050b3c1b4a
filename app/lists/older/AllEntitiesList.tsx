/*
 * Puts together an older list's frame, filter panel, title and items around one `list` object.
 * That object joins the bloc's props and state with `requestChange`, through which the search box
 * and widgets ask for a change. The request goes on to `updateFilter`, and the result comes back
 * as a new `blocState`. Whether the filters are unfolded is kept in `AllEntitiesList`, because
 * both the frame and the panel depend on it.
 */
import './AllEntitiesList.css';
import { useEffect, useRef, useState } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { blocPropsOf, EntityListTitle, ListFrame } from '../body/ListFrame.tsx';
import type { AllEntitiesListProps, ListViewProps } from '../listTypes.ts';
import {
  DismissFiltersButton,
  GlobalActionButton,
  ListFilterWidgets,
  ShowFiltersButton,
} from '../search/filterControls.tsx';
import { ListSearchBox } from '../search/ListSearchBox.tsx';
import { AllEntitiesItems } from './AllEntitiesItems.tsx';

interface AllEntitiesFiltersProps {
  list: ListViewProps;
  showFilters: boolean;
  onShowfilters(show: boolean): void;
}

/** The filter panel, and for small screens a search box whose button unfolds it. */
function AllEntitiesFilters({ list, showFilters, onShowfilters }: AllEntitiesFiltersProps) {
  getLogger('UI').debug('render AllEntitiesFilters');
  const schema = list.template.properties?.filters;
  // Stays null when the schema has no searchable fields, as the button is not rendered then; hence
  // the optional call in `dismiss`.
  const toggle = useRef<HTMLButtonElement>(null);
  const widgets = useRef<HTMLDivElement>(null);
  // The widgets unfold below their button but come before it in the document, so the focus is moved along.
  useEffect(() => {
    // Runs after the render that unfolds the widgets. The container takes focus from script
    // through its `tabIndex` of -1 without becoming a tab stop, and `preventScroll` keeps the page
    // from jumping. Folding moves no focus here; `dismiss` does that itself.
    if (showFilters) widgets.current?.focus({ preventScroll: true });
  }, [showFilters]);
  function dismiss() {
    onShowfilters(false);
    // Sends the focus back to the button that unfolded the panel, so that keyboard users do not
    // lose their place.
    toggle.current?.focus();
  }
  return (
    <div className="allentities-filters">
      <div className="bloc-header">
        <BlocTitle {...blocPropsOf(list)} className="bloc-header-title" />
        {schema?.textsearchPlaceholder && <ListSearchBox list={list} className="filters-header" />}
        <GlobalActionButton list={list} />
        <div ref={widgets} className="filters-detail" tabIndex={-1}>
          <ListFilterWidgets list={list} schema={schema} />
        </div>
        <DismissFiltersButton list={list} separator=" : " onClick={dismiss} />
      </div>
      <ListSearchBox list={list} className="filters-textsearch">
        {Boolean(schema?.searchablefields?.length) && (
          <ShowFiltersButton
            ref={toggle}
            list={list}
            aria-expanded={showFilters}
            onClick={() => onShowfilters(!showFilters)}
          />
        )}
      </ListSearchBox>
      <GlobalActionButton list={list} className="globalAction" />
    </div>
  );
}

/** The body of a list bloc of the older generation: no tabs, no page header, and a pager that navigates. */
export function AllEntitiesList({ blocState, updateFilter, ...props }: AllEntitiesListProps) {
  const [showFilters, setShowFilters] = useState(false);
  // The state hook above must stay before this return, since React needs the same hooks in the
  // same order on each render.
  if (!blocState) return null;
  const list: ListViewProps = {
    ...props,
    blocState,
    // Values missing from the change are taken from the current state: on page index 2 with 20
    // items per page, a change of `filters` alone calls `updateFilter(2, 20, filters)`. `filters`
    // is replaced as a whole and not merged, so callers must pass the complete set. A
    // `currentGroup` in the change is ignored.
    requestChange(change) {
      const { currentPage, pageSize, filters } = { ...blocState, ...change };
      updateFilter(currentPage, pageSize, filters);
    },
  };
  return (
    <ListFrame list={list} contentCSSClass="listlayout listlayout-older" showFilters={showFilters}>
      {!list.template.properties?.hideFilters && (
        <AllEntitiesFilters list={list} showFilters={showFilters} onShowfilters={setShowFilters} />
      )}
      <EntityListTitle list={list} />
      <AllEntitiesItems list={list} />
    </ListFrame>
  );
}
