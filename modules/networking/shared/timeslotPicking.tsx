/** The parts of a ".timeslotpicker": a list of days, and the slots of the chosen day. */
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import './timeslotPicking.css';
import type { Dayjs } from 'dayjs';
import { type ComponentProps, useEffect, useRef } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { getMoment } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { MeetingTimeslot, TimeSpan } from './extendedFields.ts';
import { slotStart, slotTimes } from './timeslots.ts';

/**
 * The native `onChange` is left out because this one receives the index of the day, not the event.
 */
interface DaySelectProps extends Omit<ComponentProps<'select'>, 'onChange'> {
  days: readonly Dayjs[];
  /**
   * A position in `days`, which is also the value of each option. It must be read against the same
   * list that was passed in.
   */
  dayIndex: number;
  onChange(dayIndex: number): void;
}

export function DaySelect({ days, dayIndex, onChange, ...control }: DaySelectProps) {
  const { i18n } = useI18nResource();
  const list = useRef<HTMLSelectElement>(null);
  // The empty dependency list moves the focus to the list once, when it appears, and not on each
  // change of day.
  useEffect(() => list.current?.focus(), []);
  // The caller's attributes are spread first, so that they cannot replace the ref, the value or
  // the handler. An option's value comes back as text, hence `Number`: "2" selects `days[2]`.
  return (
    <select
      {...control}
      ref={list}
      value={dayIndex}
      onChange={({ target }) => onChange(Number(target.value))}
    >
      {days.map((day, index) => (
        <option key={day.valueOf()} value={index}>
          {getMoment(i18n, day).format('LL')}
        </option>
      ))}
    </select>
  );
}

interface Availability {
  /** The colour of the dot: free, partly free, or taken. */
  state: 0 | 1 | 2;
  /** A remark under the slot. */
  textKey?: string | undefined;
  /**
   * Set apart from `state`: the colour alone does not block a slot.
   */
  disabled?: boolean;
}

/**
 * The list keeps no state of its own. The caller decides what is free and what is selected, and
 * changes the selection in `onToggle`, so it can allow one slot or several.
 */
interface TimeslotListProps<Slot> {
  slots: readonly Slot[];
  availabilityOf(slot: Slot): Availability;
  isSelected(slot: Slot): boolean;
  onToggle(slot: Slot): void;
}

/**
 * Each row also gets the slot before it, to know whether a new hour begins. The slots should
 * therefore be in order of time and of a single day, with unique keys.
 */
export function TimeslotList<Slot extends MeetingTimeslot>(props: TimeslotListProps<Slot>) {
  const { slots, availabilityOf, isSelected, onToggle } = props;
  return (
    <ul className="timeslots">
      {slots.map((slot, index) => (
        <TimeslotRow
          key={slot.key}
          slot={slot}
          previous={slots[index - 1]}
          {...availabilityOf(slot)}
          isSelected={isSelected(slot)}
          onToggle={() => onToggle(slot)}
        />
      ))}
    </ul>
  );
}

interface TimeslotRowProps extends Availability {
  slot: TimeSpan;
  previous: TimeSpan | undefined;
  isSelected: boolean;
  onToggle(): void;
}

function TimeslotRow({ slot, previous, state, textKey, isSelected, disabled, onToggle }: TimeslotRowProps) {
  const { i18n } = useI18nResource();
  const timeZone = useEventTimeZone();
  // The hour is read on the event's clocks, like the times in the button, so both agree on a
  // device in another time zone.
  const hour = slotStart(slot, timeZone).hour();
  // Slots at 14:00, 14:30 and 15:00 show "14h", nothing and "15h". Only the hour is compared, not
  // the day.
  const startsHour = !previous || slotStart(previous, timeZone).hour() !== hour;
  // The hour column is hidden from screen readers because the button already states the times. The
  // selection is announced through `aria-pressed`, so the check mark is hidden too.
  return (
    <li className="timeslot">
      <span className="hour bloc-accent" aria-hidden="true">
        {startsHour && `${hour}h`}
      </span>
      <button
        type="button"
        className="plainbtn"
        aria-pressed={isSelected}
        disabled={disabled}
        onClick={onToggle}
      >
        <span
          className={`bubble timeslotstate-${state} ${isSelected ? 'bloc-darkaccentbg' : 'bloc-lightbg'}`}
        >
          {slotTimes(i18n, slot, timeZone)}
          {isSelected && <i className="velmar-check" aria-hidden="true" />}
        </span>
        {textKey && <AppTextLabel className="remark bloc-lighttext" i18n={textKey} />}
      </button>
    </li>
  );
}
