/*
 * Shows a modal in which one timeslot of a business meeting is chosen, day by day. The slots are
 * loaded for the meeting's id, daysOf derives the selectable days from them, and only the slots of
 * the current day are listed. Toggling a row sets or clears the selection, which stays in this
 * component until the user validates. Completion then passes the slot to the caller, while
 * cancelling completes without a value.
 */
import './BusinessMeetingsTimeslotsPicker.css';
import dayjs, { type Dayjs } from 'dayjs';
import { useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { Meeting } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import type { MeetingTimeslot } from '#modules/networking/shared/extendedFields.ts';
import { DaySelect, TimeslotRow } from '#modules/networking/shared/timeslotPicking.tsx';
import { slotKey } from '#modules/networking/shared/timeslots.ts';

/**
 * Both flags are optional, and availability treats a missing one as false.
 */
interface BusinessMeetingTimeslot extends MeetingTimeslot {
  used?: boolean;
  bookedByOrganisation?: boolean;
}

/**
 * Gives the distinct days on which slots start, earliest first. Slots on the 3rd at 14:00 and
 * 09:00 and on the 2nd at 10:00 give two days, the 2nd and then the 3rd.
 */
function daysOf(slots: readonly BusinessMeetingTimeslot[]): Dayjs[] {
  // Days are compared as numbers, because a Set would keep two Dayjs objects for the same day
  // apart.
  const starts = new Set(slots.map(({ startDate }) => dayjs(startDate).startOf('day').valueOf()));
  // The comparator is needed since the default sort compares numbers as text.
  return [...starts].sort((a, b) => a - b).map((start) => dayjs(start));
}

/**
 * Returns the props that a row needs for its state. A slot that is both used and booked by the
 * organisation shows the text for used, as that flag is tested first.
 */
function availability({ used, bookedByOrganisation }: BusinessMeetingTimeslot) {
  if (!used && !bookedByOrganisation) return { state: 0 } as const;
  const textKey = used ? 'businessmeetings.timeslot.used' : 'businessmeetings.timeslot.bookedbyorganisation';
  return { state: 2, disabled: true, textKey } as const;
}

/** Picks the slot at which the user accepts an exhibitor's request. */
export function BusinessMeetingsTimeslotsPicker({
  meeting: { id },
  onCompleted,
}: { meeting: Meeting } & DismissProps<BusinessMeetingTimeslot>) {
  const title = useI18nResource().translate('businessmeetings.timeslots.title');
  const managers = useAppSelector(({ event }) => event.requestManagers);
  // Without request managers nothing is requested and the list is empty, which counts as success
  // and shows the empty state. The loading starts over when the managers or the meeting change.
  const loading = useAsync(async () => {
    const response = managers && (await partnerFrontApi.getBusinessMeetingTimeslots(managers, id));
    const received = (response?.timeslots ?? []) as BusinessMeetingTimeslot[];
    // The key identifies a slot by its content, so rows and the selection can be matched without
    // relying on the same object.
    return received.map((slot) => ({ ...slot, key: slotKey(slot) }));
  }, [managers, id]);
  const [dayIndex, setDayIndex] = useState(0);
  // Changing the day does not clear the selection, so the validate button can stay enabled for a
  // slot of a day that is not displayed.
  const [selected, setSelected] = useState<BusinessMeetingTimeslot>();

  // While loading or after an error without a value, the empty list leaves the day select and the
  // rows out.
  const slots = loading.value ?? [];
  const days = daysOf(slots);
  // With no days, the optional chaining gives undefined and no slot passes the filter.
  const ofDay = slots.filter(({ startDate }) => days[dayIndex]?.isSame(startDate, 'day'));
  return (
    <ModalWithFooter className="timeslotpicker">
      <ModalContent>
        <h3>{title}</h3>
        {days.length > 0 && (
          <DaySelect
            id="eventdays"
            aria-label={title}
            days={days}
            dayIndex={dayIndex}
            onChange={setDayIndex}
          />
        )}
        {loading.status === 'loading' && <Loader />}
        {loading.status === 'error' && (
          <ErrorState i18n="meetingrequest.timeslots.error" onRetry={loading.retry} />
        )}
        {loading.status === 'success' && slots.length === 0 && (
          <EmptyState icon="velmar-calendar" i18n="meetingrequest.timeslots.empty.noavailabletimeslot" />
        )}
        <ul className="timeslots">
          {ofDay.map((slot, index) => (
            <TimeslotRow
              key={slot.key}
              slot={slot}
              previous={ofDay[index - 1]}
              {...availability(slot)}
              isSelected={slot.key === selected?.key}
              onToggle={() => setSelected(slot.key === selected?.key ? undefined : slot)}
            />
          ))}
        </ul>
      </ModalContent>
      <ModalFooter>
        <button type="button" className="lightbtn" onClick={() => onCompleted()}>
          <AppTextLabel i18n="actions.cancel" />
        </button>
        <button type="button" disabled={!selected} onClick={() => onCompleted(selected)}>
          <AppTextLabel i18n="actions.validate" />
        </button>
      </ModalFooter>
    </ModalWithFooter>
  );
}
