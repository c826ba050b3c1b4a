/*
 * Lets the user collect slots over several days and hand them back in one go. The loaded slots are
 * filtered down to the day shown, and toggling changes a local selection that reaches the parent
 * only through the validate button. The day and the selection are separate states, so changing the
 * day keeps what was picked on another one.
 */
import type { Dayjs } from 'dayjs';
import { useState } from 'react';
import { Field } from '#app/components/controls/Field.tsx';
import { Loader } from '#app/components/controls/Loader.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import type { AsyncState } from '#app/helpers/async/useAsync.ts';
import { useAppSelector, useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { ModalContent, ModalFooter } from '#app/shell/messages/modalLayout.tsx';
import type { MeetingTimeslot } from '../../shared/extendedFields.ts';
import { DaySelect, TimeslotList } from '../../shared/timeslotPicking.tsx';
import { slotStart } from '../../shared/timeslots.ts';
import { availability } from './slotRules.ts';
import type { RoomSlot } from './useRoomSlots.ts';

export interface TimeslotPickerProps {
  slots: AsyncState<RoomSlot[]>;
  days: readonly Dayjs[];
  selectedTimeslots: MeetingTimeslot[];
  onHide(): void;
  /**
   * Gets the whole new selection, not the difference from the old one.
   */
  onChange(slots: MeetingTimeslot[]): void;
}

/** Picks meeting-room slots day by day. It works on a copy of the selection, which is dropped when it unmounts. */
export function TimeslotPicker({ slots, days, selectedTimeslots, onHide, onChange }: TimeslotPickerProps) {
  const { translate } = useI18nResource();
  // The prop is read on mount only; a later change to it does not reach an open picker.
  const [selection, setSelection] = useState(selectedTimeslots);
  // Stays undefined until the user picks a day, so that the default can still move when the slots
  // arrive.
  const [chosenDay, setChosenDay] = useState<number>();
  const userId = useAppSelector(({ user }) => user.currentUser?.detail.id);

  const timeZone = useEventTimeZone();
  // Days are compared by the slot's start in the event's zone. The list is empty as long as there
  // is no value, for example during the first load.
  const slotsOf = (day: Dayjs | undefined) =>
    slots.value?.filter((slot) => day?.isSame(slotStart(slot, timeZone), 'day')) ?? [];
  // No slots are left on the days that are over.
  const firstDay = days.findIndex((day) => slotsOf(day).length > 0);
  // findIndex gives -1 when no day has slots, and Math.max turns that into the first day. If the
  // first slots are on the third day, index 2 is shown. A chosen 0 is kept, because ?? only
  // replaces null and undefined.
  const dayIndex = chosenDay ?? Math.max(firstDay, 0);
  const ofDay = slotsOf(days[dayIndex]);
  const isSelected = (slot: RoomSlot) => selection.some(({ key }) => key === slot.key);
  // A new slot goes to the end, which keeps the selection in picking order. Slots are matched by
  // key, since a loaded slot and a selected one need not be the same object.
  const toggle = (slot: RoomSlot) =>
    setSelection(isSelected(slot) ? selection.filter(({ key }) => key !== slot.key) : [...selection, slot]);

  return (
    <div className="timeslotpicker visible">
      <ModalContent>
        <Field label={translate('meetingrequest.timeslots.title')}>
          {(control) => <DaySelect {...control} days={days} dayIndex={dayIndex} onChange={setChosenDay} />}
        </Field>
        {slots.status === 'loading' && <Loader />}
        {slots.status === 'error' && (
          <ErrorState i18n="meetingrequest.timeslots.error" onRetry={slots.retry} />
        )}
        {slots.status === 'success' && ofDay.length === 0 && (
          <EmptyState icon="velmar-calendar" i18n="meetingrequest.timeslots.empty" />
        )}
        <TimeslotList
          slots={ofDay}
          availabilityOf={(slot) => availability(slot, userId)}
          isSelected={isSelected}
          onToggle={toggle}
        />
      </ModalContent>
      <ModalFooter>
        <button type="button" className="lightbtn" onClick={onHide}>
          {translate('actions.cancel')}
        </button>
        <button type="button" onClick={() => onChange(selection)}>
          {translate('actions.validate')}
        </button>
      </ModalFooter>
    </div>
  );
}
