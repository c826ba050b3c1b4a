/*
 * Lays out the attendees as a table with a name column, one column for each field key and a send
 * column, with a pager above, below or on both sides. The properties that the rows share are
 * collected in one rest object and spread on each row, while the headings read the same object, so
 * cells and headings follow the same order of keys.
 */
import './AttendeesListGrid.css';
import { useRef } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { Pager, type PagerProps } from '#app/lists/pager/Pager.tsx';
import { scrollPageToTop } from '#app/pages/page/scrollPageToTop.ts';
import { type AttendeeRowProps, AttendeesListGridRow } from './AttendeesListGridRow.tsx';
import type { BusinessMeetingAttendeeRow } from './attendeeRules.ts';
import { columnTitle } from './columnTitle.ts';

/**
 * The row is left out because the grid supplies it, one for each person.
 */
interface AttendeesListGridProps extends Omit<AttendeeRowProps, 'row'> {
  persons: readonly BusinessMeetingAttendeeRow[];
  pager: PagerProps;
  /** "bottom" or "both"; above the table otherwise. */
  pagerPosition: string | undefined;
}

export function AttendeesListGrid({ persons, pager, pagerPosition, ...rowProps }: AttendeesListGridProps) {
  const texts = useI18nResource();
  const grid = useRef<HTMLDivElement>(null);
  // Turning the page from below the table also scrolls back to the top of the grid, where the new
  // rows begin. The upper pager calls the given swipedTo directly and leaves the scroll position
  // alone.
  function turnFromBottom(page: number) {
    pager.swipedTo(page);
    scrollPageToTop(grid.current);
  }
  return (
    <div ref={grid} className="attendeesgrid">
      {pagerPosition !== 'bottom' && <Pager {...pager} />}
      <div className="wrk-rows bloc-lightbg">
        <table className="wrk-table" aria-busy={pager.loading}>
          <thead>
            <tr>
              <AppTextLabel component="th" i18n="partnerwrk.businessmeetings.grid.identity" />
              {rowProps.fieldKeys.map((key) => (
                <th key={key}>{columnTitle(key, rowProps.entityTemplate, texts)}</th>
              ))}
              <AppTextLabel component="th" className="send" i18n="partnerwrk.businessmeetings.grid.send" />
            </tr>
          </thead>
          <tbody>
            {persons.map((row) => (
              <AttendeesListGridRow key={row.person.id} row={row} {...rowProps} />
            ))}
          </tbody>
        </table>
      </div>
      {(pagerPosition === 'bottom' || pagerPosition === 'both') && (
        <Pager {...pager} swipedTo={turnFromBottom} />
      )}
    </div>
  );
}
