import './TimeslotPicker.css';
import dayjs, { type Dayjs } from 'dayjs';
import { useEffect, useRef, useState } from 'react';
import { Field } from '#app/components/controls/Field.tsx';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { getMoment } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { AsyncState } from '#app/helpers/useAsync.ts';
import { ModalContent, ModalFooter } from '#app/shell/messages/modalLayout.tsx';
import type { MeetingTimeslot } from '../../shared/extendedFields.ts';
import { slotTimes } from '../../shared/timeslots.ts';
import { availability } from './slotRules.ts';
import type { RoomSlot } from './useRoomSlots.ts';

export interface TimeslotPickerProps {
  slots: AsyncState<RoomSlot[]>;
  days: readonly Dayjs[];
  selectedTimeslots: MeetingTimeslot[];
  onHide(): void;
  onChange(slots: MeetingTimeslot[]): void;
}

/** Picks meeting-room slots day by day. It works on a copy of the selection, which is dropped when it unmounts. */
export function TimeslotPicker({ slots, days, selectedTimeslots, onHide, onChange }: TimeslotPickerProps) {
  const { translate, i18n } = useI18nResource();
  const [selection, setSelection] = useState(selectedTimeslots);
  const [dayIndex, setDayIndex] = useState(0);
  const dayList = useRef<HTMLSelectElement>(null);
  useEffect(() => dayList.current?.focus(), []);

  const ofDay = slots.value?.filter(({ startDate }) => days[dayIndex]?.isSame(startDate, 'day')) ?? [];
  const isSelected = (slot: RoomSlot) => selection.some(({ key }) => key === slot.key);
  const toggle = (slot: RoomSlot) =>
    setSelection(isSelected(slot) ? selection.filter(({ key }) => key !== slot.key) : [...selection, slot]);

  return (
    <div className="timeslotpicker visible">
      <ModalContent>
        <Field label={translate('meetingrequest.timeslots.title')}>
          {(control) => (
            <select
              {...control}
              ref={dayList}
              value={dayIndex}
              onChange={({ target }) => setDayIndex(Number(target.value))}
            >
              {days.map((day, index) => (
                <option key={day.valueOf()} value={index}>
                  {getMoment(i18n, day).format('LL')}
                </option>
              ))}
            </select>
          )}
        </Field>
        {slots.status === 'loading' && <Loader />}
        {slots.status === 'error' && (
          <ErrorState i18n="meetingrequest.timeslots.error" onRetry={slots.retry} />
        )}
        {slots.status === 'success' && ofDay.length === 0 && (
          <EmptyState icon="velmar-calendar" i18n="meetingrequest.timeslots.empty" />
        )}
        <ul className="timeslots">
          {ofDay.map((slot, index) => (
            <TimeslotRow
              key={slot.key}
              slot={slot}
              previous={ofDay[index - 1]}
              isSelected={isSelected(slot)}
              onToggle={() => toggle(slot)}
            />
          ))}
        </ul>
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

interface TimeslotRowProps {
  slot: RoomSlot;
  previous: RoomSlot | undefined;
  isSelected: boolean;
  onToggle(): void;
}

function TimeslotRow({ slot, previous, isSelected, onToggle }: TimeslotRowProps) {
  const { i18n } = useI18nResource();
  const userId = useAppSelector(({ user }) => user.currentUser?.detail.id);
  const { state, textKey } = availability(slot, userId);
  const hour = dayjs(slot.startDate).hour();
  const startsHour = !previous || dayjs(previous.startDate).hour() !== hour;
  return (
    <li className="timeslot">
      <span className="hour bloc-accent" aria-hidden="true">
        {startsHour && `${hour}h`}
      </span>
      <button type="button" className="plainbtn" aria-pressed={isSelected} onClick={onToggle}>
        <span
          className={`bubble timeslotstate-${state} ${isSelected ? 'bloc-darkaccentbg' : 'bloc-lightbg'}`}
        >
          {slotTimes(i18n, slot)}
          {isSelected && <i className="velmar-check" aria-hidden="true" />}
        </span>
        {textKey && <AppTextLabel className="remark bloc-lighttext" i18n={textKey} />}
      </button>
    </li>
  );
}
