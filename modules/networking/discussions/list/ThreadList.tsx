import './ThreadList.css';
import '../texts/register.ts';
import { type ReactNode, useMemo, useState } from 'react';
import { SearchField } from '#app/components/controls/SearchField.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useElementSize } from '#app/components/layout/useElementSize.ts';
import { debounced } from '#app/helpers/async/rateLimit.ts';
import { PartBoundary } from '#app/pages/frame/PartBoundary.tsx';
import type { DiscussionThread } from '#app/types/records.ts';
import { BlocDiscussionThreadItem, type ThreadRowOptions } from './BlocDiscussionThreadItem.tsx';

export interface ThreadListProps extends ThreadRowOptions {
  /** Already filtered and sorted. */
  threads: readonly DiscussionThread[];
  currentId: string | undefined;
  initialFilter: string | undefined;
  /** Called with the empty text while the typed one is too short to filter by. Must keep its identity. */
  onFilter(filter: string): void;
  /** Shown instead of the rows when there are none. */
  empty?: ReactNode;
}

const minFilterLength = 3;
const overscan = 10;

/** In pixels: 75 at the usual text size, and more with a larger one. */
const getRowHeight = () =>
  75 * ((Number.parseFloat(getComputedStyle(document.documentElement).fontSize) || 16) / 16);

/** A name filter above the threads. Fills its container's height. */
export function ThreadList({ threads, currentId, initialFilter, onFilter, empty, ...row }: ThreadListProps) {
  const { translate } = useI18nResource();
  const [text, setText] = useState(initialFilter ?? '');
  const [rowHeight] = useState(getRowHeight);
  const applyFilter = useMemo(() => debounced(onFilter, 300), [onFilter]);
  // Created outside the scroller, so that scrolling renders only the rows that come into view.
  const rows = threads.map((thread, index) => (
    <li
      key={thread.id}
      aria-posinset={index + 1}
      aria-setsize={threads.length}
      style={{ top: index * rowHeight, height: rowHeight }}
    >
      <PartBoundary name="discussion" record={thread}>
        <BlocDiscussionThreadItem {...row} thread={thread} isCurrent={thread.id === currentId} />
      </PartBoundary>
    </li>
  ));
  return (
    <div className="discussions">
      <SearchField
        className="discussions-filter"
        label={translate('discussionthreads.filter')}
        value={text}
        onChange={(value) => {
          setText(value);
          applyFilter(value.length >= minFilterLength ? value : '');
        }}
      />
      <VisibleRows rows={rows} rowHeight={rowHeight} empty={empty} />
    </div>
  );
}

interface VisibleRowsProps {
  rows: ReactNode[];
  rowHeight: number;
  empty: ReactNode;
}

/** Renders only the rows on or near the screen. */
function VisibleRows({ rows, rowHeight, empty }: VisibleRowsProps) {
  const [scroller, size] = useElementSize<HTMLDivElement>();
  const [topRow, setTopRow] = useState(0);
  const visibleCount = Math.ceil((size?.height ?? 0) / rowHeight);
  // The list may have become shorter than the scroll position.
  const top = Math.max(Math.min(topRow, rows.length - visibleCount), 0);
  return (
    <div
      ref={scroller}
      className="discussions-items"
      onScroll={({ currentTarget }) => setTopRow(Math.floor(currentTarget.scrollTop / rowHeight))}
    >
      {rows.length === 0 && empty}
      <ul className="discussions-rows" style={{ height: rows.length * rowHeight }}>
        {rows.slice(Math.max(top - overscan, 0), top + visibleCount + overscan)}
      </ul>
    </div>
  );
}
