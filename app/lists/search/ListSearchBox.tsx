/*
 * Holds the typed text locally so that the field reacts at once, while the request to the list
 * goes through a timeout. The applied text comes back in the list's filters, and a change there,
 * such as clearing all filters, is copied into the field.
 */
import './filterPanels.css';
import { type ReactNode, useState } from 'react';
import { SearchField } from '#app/components/controls/SearchField.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { ListViewProps } from '../listTypes.ts';
import { usePageTimeout } from '../usePageTimeout.ts';

const searchDelay = 300;

interface ListSearchBoxProps {
  list: ListViewProps;
  className: string;
  /** The button beside the box. */
  children?: ReactNode;
}

/** The text search of a list of either generation. A search keeps the current page while that exists. */
export function ListSearchBox({ list, className, children }: ListSearchBoxProps) {
  const { translateCustom } = useI18nResource();
  const { disableSearch, filters: schema } = list.template.properties ?? {};
  const { filters } = list.blocState;
  const [text, setText] = useState(filters.searchtext ?? '');
  // The search text last seen in the filters. It tells a change made by the list apart from the
  // user's typing, which alters `text` alone.
  const [applied, setApplied] = useState(filters.searchtext);
  // Adjusts state during rendering, so React renders again before showing the old text. Setting
  // `applied` first makes the condition false next time; without it the render would loop. An
  // undefined search text leaves the typed text as it is.
  if (filters.searchtext !== applied) {
    setApplied(filters.searchtext);
    setText(filters.searchtext ?? text);
  }
  // The other filters are spread in because a change replaces the whole set.
  const applySearch = usePageTimeout(
    () => list.requestChange({ filters: { ...filters, searchtext: text } }),
    searchDelay,
  );
  return (
    <div className={classNames(className, disableSearch && !children && 'empty')}>
      {!disableSearch && (
        <SearchField
          className="filter"
          label={translateCustom('actions.search', schema?.textsearchPlaceholder)}
          value={text}
          onChange={(value) => {
            setText(value);
            applySearch();
          }}
        />
      )}
      {children}
    </div>
  );
}
