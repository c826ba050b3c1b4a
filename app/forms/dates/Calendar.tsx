/*
 * Shows the month of the current value as a grid of days, and turns clicks and keys into new
 * values. The shown month is no state of its own but follows from `value`, so moving to another
 * month means reporting a day of it through `onChange`. Only the focused day is kept here, to
 * decide which day the Tab key reaches. A clicked day is reported with what should follow: the
 * time tab for a datetime, saving for the other types.
 */
import type { Dayjs } from 'dayjs';
import { type KeyboardEvent, useRef, useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { calendarWeeks, includesDay, isDayEnabled } from './calendarDays.ts';
import type { DatePickerProps, PanelProps } from './datePickerTypes.ts';
import { PanelToolbar } from './PanelToolbar.tsx';
import { arrowOffset, tabStopProps, useFollowTabStop } from './rovingFocus.ts';

interface CalendarDayCellProps {
  day: Dayjs;
  /** Any day of the shown month. */
  month: Dayjs;
  isCurrent: boolean;
  isTabStop: boolean;
  /**
   * A day that is not enabled loses its click handler but gets `aria-disabled` instead of
   * `disabled`. It can thus still take the focus, and the arrow keys can cross it.
   */
  enabled: boolean;
  highlighted: boolean;
  onPick(): void;
  onKeyDown(event: KeyboardEvent): void;
}

function CalendarDayCell(props: CalendarDayCellProps) {
  const { day, month, isCurrent, isTabStop, enabled, highlighted, onPick, onKeyDown } = props;
  return (
    <td
      className={classNames(
        'bloc-lightborder',
        enabled ? 'enabled bloc-accentbghover' : 'disabled',
        day.isBefore(month, 'month') && 'prev-month',
        day.isAfter(month, 'month') && 'next-month',
        isCurrent && 'current-day bloc-accent',
        highlighted && 'highlighted',
      )}
    >
      <button
        type="button"
        className="plainbtn"
        aria-label={day.format('dddd LL')}
        aria-current={isCurrent ? 'date' : undefined}
        aria-disabled={!enabled}
        onClick={enabled ? onPick : undefined}
        onKeyDown={onKeyDown}
        {...tabStopProps(isTabStop)}
      >
        {day.date()}
      </button>
    </td>
  );
}

/**
 * The day that a key leads to, or undefined if the key is no move. `column` is the day's place in
 * its row, from 0 to 6: in column 2, Home goes back 2 days and End goes 4 forward. Day.js shortens
 * a month step to the last day that exists, so PageDown on January 31 leads to the end of
 * February.
 */
function dayAfterKey(day: Dayjs, column: number, { key, shiftKey }: KeyboardEvent): Dayjs | undefined {
  const pages = { PageUp: -1, PageDown: 1 }[key];
  if (pages) return day.add(pages, shiftKey ? 'year' : 'month');
  // Home in the first column gives zero, which still counts as a move. That is why this line uses
  // `??` and the next one compares with undefined.
  const days = { Home: -column, End: 6 - column }[key] ?? arrowOffset(key, 7);
  return days === undefined ? undefined : day.add(days, 'day');
}

interface CalendarProps
  extends PanelProps,
    Pick<DatePickerProps, 'minDate' | 'maxDate' | 'excludeDates' | 'highlightedDates'> {
  /** The shown value is still the one that the picker opened with, or today. */
  isOriginal: boolean;
}

export function Calendar(props: CalendarProps) {
  const { value, onChange, type, isFrench, isOriginal, highlightedDates } = props;
  const table = useRef<HTMLTableElement>(null);
  const followTabStop = useFollowTabStop(table);
  const [focusedDay, setFocusedDay] = useState<Dayjs>();
  // When the value has moved to another month, the day focused earlier no longer counts and the
  // value takes its place. Otherwise the Tab key might find no day in the grid.
  const tabStop = focusedDay?.isSame(value, 'month') ? focusedDay : value;
  const weeks = calendarWeeks(value, isFrench);

  function moveFocus(event: KeyboardEvent, day: Dayjs, column: number) {
    const next = dayAfterKey(day, column, event);
    if (!next) return;
    // Keeps the page from scrolling with the arrow and page keys.
    event.preventDefault();
    setFocusedDay(next);
    followTabStop();
    // Within the month only the focus moves, and the value waits for a click. A day outside it
    // must become the value, or the grid would not show it. Without a second argument, this asks
    // neither for saving nor for the time tab.
    if (!next.isSame(value, 'month')) onChange(next);
  }

  return (
    <div className="m-calendar">
      <PanelToolbar {...props} />
      <table ref={table} aria-label={value.format('MMMM YYYY')}>
        <thead>
          <tr>
            {weeks[0]?.map((day) => (
              <th key={day.day()} scope="col">
                <span aria-hidden="true">{day.format('dd')}</span>
                <span className="visually-hidden">{day.format('dddd')}</span>
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {weeks.map((week) => (
            <tr key={week[0]?.format('L')}>
              {week.map((day, column) => (
                <CalendarDayCell
                  key={day.day()}
                  day={day}
                  month={value}
                  isCurrent={isOriginal && day.isSame(value, 'day')}
                  isTabStop={day.isSame(tabStop, 'day')}
                  enabled={isDayEnabled(day, props)}
                  highlighted={includesDay(highlightedDates, day)}
                  onPick={() => onChange(day, type === 'datetime' ? { tab: 'time' } : { save: true })}
                  onKeyDown={(event) => moveFocus(event, day, column)}
                />
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}
