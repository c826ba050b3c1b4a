/*
 * Lets the user type a place and collect time slots, each made of a start and a duration. Place
 * and slots live in the parent's draft and change through `onChange` with just the changed part;
 * only the start and duration being prepared are local state. "Add" turns these two into a slot
 * and appends it, and the list below shows the slots sorted, each with a button that removes it.
 * Removal compares object identity, so `byStart` has to return the slots themselves and not
 * copies.
 */
import { useState } from 'react';
import { Field } from '#app/components/controls/Field.tsx';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { DatePicker } from '#app/forms/dates/DatePicker.tsx';
import { eventWallClock } from '#app/helpers/eventTime.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { slotText } from '../../shared/timeslots.ts';
import type { RequestPartProps } from './requestTypes.ts';
import { byStart, earliestStart, freeSlot } from './slotRules.ts';

const durations = [15, 30, 45, 60];

/** A place and times of the user's choice. */
export function CustomLocationTimeslots({
  draft: { location, timeslots },
  error,
  onChange,
}: RequestPartProps & { error: string | undefined }) {
  const { translate, i18n } = useI18nResource();
  const event = useAppSelector((state) => state.event.detail);
  // Gives the picker its limits with the event's time zone taken into account; a missing date
  // gives null.
  const dateOf = (text: string | undefined) => (text ? eventWallClock(text, event?.timeZone) : null);
  // Computed once, on the first render, so that the lower limit does not move while the form is
  // open. A later change of the event does not update it.
  const [earliest] = useState(() => earliestStart(event));
  // Starts at the earliest time allowed. While it is null, "Add" is disabled.
  const [start, setStart] = useState(earliest);
  // The field then shows another time than `start`.
  const [isUnreadable, setUnreadable] = useState(false);
  // The initial value must be one of `durations`, or the select has no option to match it. The
  // option values come back as text, hence the conversion to a number on change.
  const [minutes, setMinutes] = useState(30);
  return (
    <>
      <Field label={translate('meetingrequest.location')}>
        {(control) => (
          <VelMarInput
            {...control}
            value={location}
            onChange={({ target }) => onChange({ location: target.value })}
          />
        )}
      </Field>
      <Field label={translate('meetingrequest.timeslots')} error={error}>
        {(control) => (
          <div className="addtimeslot">
            <DatePicker
              type="datetime"
              inputProps={control}
              selected={start}
              minDate={earliest ?? dateOf(event?.startDate)}
              maxDate={dateOf(event?.endDate)}
              onTypingError={setUnreadable}
              onChange={setStart}
            />
            <select
              aria-label={translate('meetingrequest.duration')}
              value={minutes}
              onChange={({ target }) => setMinutes(Number(target.value))}
            >
              {durations.map((duration) => (
                <option key={duration} value={duration}>
                  {duration} min.
                </option>
              ))}
            </select>
            <button
              type="button"
              className="lightbtn"
              disabled={!start || isUnreadable}
              onClick={() => start && onChange({ timeslots: [...timeslots, freeSlot(start, minutes)] })}
            >
              {translate('actions.add')}
            </button>
          </div>
        )}
      </Field>
      <ul className="selectedtimeslots" aria-live="polite">
        {byStart(timeslots).map((slot) => (
          <li key={slot.key} className="bloc-lightbg">
            {slotText(i18n, slot, event?.timeZone)}
            <button
              type="button"
              className="iconbtn"
              aria-label={translate('meetingrequest.removetimeslot', {
                slot: slotText(i18n, slot, event?.timeZone),
              })}
              onClick={() => onChange({ timeslots: timeslots.filter((other) => other !== slot) })}
            >
              <i className="velmar-dialog-cancel" aria-hidden="true" />
            </button>
          </li>
        ))}
      </ul>
    </>
  );
}
