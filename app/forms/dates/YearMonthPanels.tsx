/*
 * Offers the months and the years as grids of buttons. `Month` and `Year` turn the picked index
 * into a new value and report it with the tab to open next, so a year leads on to the months and a
 * month to the calendar. `ChoiceList` draws both grids and moves one tab stop with the arrow keys,
 * which leaves the value alone until a button is clicked.
 */
import { type KeyboardEvent, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import type { PanelProps } from './datePickerTypes.ts';
import { PanelToolbar } from './PanelToolbar.tsx';
import { arrowOffset, tabStopProps, useFollowTabStop } from './rovingFocus.ts';

const columns = 3;
const firstYear = 1900;
/**
 * Runs from 1900 to 2049. An index is the distance from `firstYear`, which `Year` uses in both
 * directions.
 */
const years = Array.from({ length: 150 }, (_, index) => String(firstYear + index));
/** Distance in pixels from the top of the year list to the active year. */
const activeYearOffset = 150;

interface ChoiceListProps {
  ref: RefObject<HTMLDivElement | null>;
  id?: string;
  className: string;
  choices: readonly string[];
  choiceClassName(index: number): string;
  activeIndex: number;
  onPick(index: number): void;
}

function ChoiceList({ choices, choiceClassName, activeIndex, onPick, ...attributes }: ChoiceListProps) {
  // Keeps a tab stop in the grid even if the value is not in the list: the year 1890 gives index
  // -10, which marks no active choice but makes the first button reachable.
  const clamp = (index: number) => Math.min(Math.max(index, 0), choices.length - 1);
  const [tabStop, setTabStop] = useState(clamp(activeIndex));
  const followTabStop = useFollowTabStop(attributes.ref);

  function moveFocus(event: KeyboardEvent, index: number) {
    const offset = arrowOffset(event.key, columns);
    // Enter and Space end here too and keep their default effect, which clicks the button.
    if (!offset) return;
    event.preventDefault();
    // Stops at the ends: from the month at index 10, arrow down asks for 13 and gets 11. The focus
    // can only follow after the render that marks the new tab stop, so it is requested rather than
    // set here.
    setTabStop(clamp(index + offset));
    followTabStop();
  }

  return (
    <div {...attributes} style={{ gridTemplateColumns: `repeat(${columns}, 1fr)` }}>
      {choices.map((choice, index) => (
        <button
          key={choice}
          type="button"
          className={classNames(
            'plainbtn',
            choiceClassName(index),
            index === activeIndex && 'active bloc-accentbg',
          )}
          aria-current={index === activeIndex}
          onClick={() => onPick(index)}
          onKeyDown={(event) => moveFocus(event, index)}
          {...tabStopProps(index === tabStop)}
        >
          {choice}
        </button>
      ))}
    </div>
  );
}

/**
 * dayjs limits the day to the length of the month, so on the 31st the label for index 1 is still
 * February, and picking April gives 30 April.
 */
export function Month(props: PanelProps) {
  const { value, onChange, modalThemeClassName } = props;
  const list = useRef<HTMLDivElement>(null);
  return (
    <div className="m-calendar">
      <PanelToolbar {...props} />
      <ChoiceList
        ref={list}
        className={classNames('month-content', modalThemeClassName)}
        choices={Array.from({ length: 12 }, (_, month) => value.month(month).format('MMMM'))}
        choiceClassName={() => 'month'}
        activeIndex={value.month()}
        onPick={(month) => onChange(value.month(month), { tab: 'calendar' })}
      />
    </div>
  );
}

export function Year(props: PanelProps) {
  const { value, onChange, modalThemeClassName } = props;
  const list = useRef<HTMLDivElement>(null);
  // Scrolls before the browser paints, so the list does not visibly jump, and only on opening.
  useLayoutEffect(() => {
    const active = list.current?.querySelector<HTMLElement>('.active');
    if (!list.current || !active) return;
    // With the active year at 2000 pixels and the list at 60, this scrolls to 1790. Both offsets
    // must refer to the same offset parent.
    list.current.scrollTop = active.offsetTop - list.current.offsetTop - activeYearOffset;
  }, []);
  return (
    <div className="m-calendar">
      <PanelToolbar {...props} />
      <ChoiceList
        ref={list}
        id="scrollable-year-list"
        className={classNames('year-content', modalThemeClassName)}
        choices={years}
        choiceClassName={(index) => (index % 2 ? 'year' : 'year even')}
        activeIndex={value.year() - firstYear}
        onPick={(index) => onChange(value.year(firstYear + index), { tab: 'month' })}
      />
    </div>
  );
}
