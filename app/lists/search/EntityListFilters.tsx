/*
 * Stacks a list's title, search box, action button and filter widgets. Hidden fields are taken out
 * of the schema first, and if none remain, the clear button and the widgets are left out too.
 * Changes go straight to the list through `requestChange`, so there is nothing to confirm.
 */
import { useMemo } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { getLogger } from '#app/helpers/logging.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { blocPropsOf } from '../body/ListFrame.tsx';
import type { ListViewProps } from '../listTypes.ts';
import { GlobalActionButton, ListFilterWidgets } from './filterControls.tsx';
import { ListSearchBox } from './ListSearchBox.tsx';

/** The title, search and filters of a list: beside it on wide screens, in a modal on small ones. */
export function EntityListFilters({ list }: { list: ListViewProps }) {
  getLogger('UI').debug('render AllEntitiesFilters');
  const schema = list.template.properties?.filters;
  // Memoised so that the widgets get the same schema object until the configuration changes. A
  // missing schema gives an empty field array, which the length check below relies on.
  const visibleSchema = useMemo(
    () => ({
      ...schema,
      searchablefields: schema?.searchablefields?.filter(({ isHidden }) => !isHidden) ?? [],
    }),
    [schema],
  );
  // The clear button sends a filter set holding nothing but `searchtext`, which drops the other
  // filters. That key must be present, because `ListSearchBox` keeps its typed text when
  // `searchtext` is undefined.
  return (
    <div className="bloc-header">
      <BlocTitle {...blocPropsOf(list)} className="bloc-header-title" />
      {schema?.textsearchPlaceholder && <ListSearchBox list={list} className="filters-header" />}
      <GlobalActionButton list={list} />
      {visibleSchema.searchablefields.length > 0 && (
        <>
          <div className="entitylistfilters-clear-all">
            <button
              type="button"
              className="plainbtn"
              onClick={() => list.requestChange({ filters: { searchtext: '' } })}
            >
              <AppTextLabel i18n="actions.clearallfilters" className="bloc-accent" />
            </button>
          </div>
          <div className="entitylistfilters-detail">
            <ListFilterWidgets list={list} schema={visibleSchema} />
          </div>
        </>
      )}
    </div>
  );
}
