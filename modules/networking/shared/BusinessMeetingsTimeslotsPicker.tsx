/*
 * Shows the time slots of a meeting request or of an exhibitor, one day at a time, and hands the
 * chosen ones to `onCompleted`. The presence of `meeting` in the props selects the mode. A
 * meeting's choice is returned directly, while an exhibitor's goes through `book`, which reloads
 * the slots, merges the choice with what is booked by then, checks the quota and saves before
 * completing. Slots are compared by the `key` they get on loading, so each list must pass through
 * `withKeys` first. Cancelling completes without a value.
 */
import '../meetings/texts/register.ts';
import './BusinessMeetingsTimeslotsPicker.css';
import dayjs, { type Dayjs } from 'dayjs';
import { useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { reportSaveFailure } from '#app/components/overlays/failures.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { useIsOpen } from '#app/components/overlays/useIsOpen.ts';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { useVisualConfiguration } from '#app/components/theme/VisualConfiguration.tsx';
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { unlessDone } from '#app/helpers/async/unlessDone.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { isSameValue, mergeChanges } from '#app/helpers/records/mergeChanges.ts';
import { useAppSelector, useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { RecordStub } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { DismissProps } from '#app/types/state.ts';
import type { MeetingTimeslot } from './extendedFields.ts';
import { DaySelect, TimeslotList } from './timeslotPicking.tsx';
import { slotStart, withSlotKeys } from './timeslots.ts';

export interface BusinessMeetingTimeslot extends MeetingTimeslot {
  /** A meeting takes place in the slot. */
  used?: boolean;
  /**
   * Blocks the slot just as `used` does, with a different explanation.
   */
  bookedByOrganisation?: boolean;
  /** The exhibitor holds the slot. */
  booked?: boolean;
}

/** An attendee picks the one slot at which they accept an exhibitor's request. */
export interface MeetingModeProps extends DismissProps<BusinessMeetingTimeslot> {
  /**
   * Its id loads the slots on offer.
   */
  meeting: RecordStub;
}

/** An exhibitor picks the slots in which its team is available. */
export interface BookingModeProps extends DismissProps<BusinessMeetingTimeslot[]> {
  exhibitor: RecordStub;
  /**
   * Missing or 0 counts as 1.
   */
  maxSelectionNb?: number | undefined;
  /** Books these slots instead of the earlier ones. If it rejects, the picker stays open with its selection. */
  save(slots: BusinessMeetingTimeslot[]): Promise<unknown>;
}

/**
 * There is no separate tag: `'meeting' in props` tells the two apart. The test looks at the key
 * and not at its value, so a booking caller must not pass `meeting` even as undefined.
 */
type PickerProps = MeetingModeProps | BookingModeProps;

/**
 * Accepts whatever the endpoint answered. Anything but an array, such as undefined for a missing
 * answer, becomes an empty list.
 */
function withKeys(received: unknown): BusinessMeetingTimeslot[] {
  const slots: BusinessMeetingTimeslot[] = Array.isArray(received) ? received : [];
  return withSlotKeys(slots);
}

/**
 * Kept apart from `fetchSlots` because `book` calls it again to see the current bookings.
 */
const fetchExhibitorSlots = async (managers: RequestManagers, exhibitorId: string) =>
  withKeys(await partnerFrontApi.getPartnerBusinessMeetingTimeslots(managers, exhibitorId));

const fetchSlots = async (managers: RequestManagers, props: PickerProps) =>
  'meeting' in props
    ? withKeys((await partnerFrontApi.getBusinessMeetingTimeslots(managers, props.meeting.id))?.timeslots)
    : fetchExhibitorSlots(managers, props.exhibitor.id);

const bookedIn = (slots: readonly BusinessMeetingTimeslot[]) => slots.filter(({ booked }) => booked);

/**
 * Sorted so that two lists with the same slots compare as equal whatever their order. `map` has
 * already made a new array, so the sort leaves the caller's list alone.
 */
const keysOf = (slots: readonly BusinessMeetingTimeslot[]) => slots.map(({ key }) => key).sort();

/** Slots can be given back although more are booked than the quota, which may have been lowered, allows. */
const exceeds = (chosen: BusinessMeetingTimeslot[], booked: BusinessMeetingTimeslot[], maximum: number) =>
  chosen.length > maximum && chosen.some(({ key }) => !booked.some((slot) => slot.key === key));

/**
 * Gives one entry per day that has a slot, earliest first. Day starts are collected as numbers
 * because a Set would keep two equal Dayjs objects apart. Slots at 9:00 and 10:00 on May 1 and one
 * on May 2 give two entries.
 */
function daysOf(slots: readonly BusinessMeetingTimeslot[], timeZone: string | undefined): Dayjs[] {
  const starts = new Set(slots.map((slot) => slotStart(slot, timeZone).startOf('day').valueOf()));
  return [...starts].sort((a, b) => a - b).map((start) => dayjs(start));
}

/**
 * A slot that is in use or taken by the organisation is disabled, so an exhibitor cannot give it
 * back either. When both apply, the text for `used` wins.
 */
function availability({ used, bookedByOrganisation }: BusinessMeetingTimeslot) {
  if (!used && !bookedByOrganisation) return { state: 0 } as const;
  const textKey = used ? 'businessmeetings.timeslot.used' : 'businessmeetings.timeslot.bookedbyorganisation';
  return { state: 2, disabled: true, textKey } as const;
}

/** Lists slots day by day and completes with the user's choice: one slot for a meeting, a list for an exhibitor. */
export function BusinessMeetingsTimeslotsPicker(props: PickerProps) {
  const texts = useI18nResource();
  const title = texts.translate('businessmeetings.timeslots.title');
  const managers = useAppSelector(({ event }) => event.requestManagers);
  const timeZone = useEventTimeZone();
  const theme = useVisualConfiguration()?.global?.modalTheme;
  const isBooking = !('meeting' in props);
  // The id of the exhibitor or the meeting, whichever the mode has. A new id loads the slots
  // again, whereas a new props object with the same id does not.
  const { id } = isBooking ? props.exhibitor : props.meeting;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the id identifies what the props ask for
  const loading = useAsync(async () => (managers ? fetchSlots(managers, props) : []), [managers, id]);
  const [dayIndex, setDayIndex] = useState(0);
  // Undefined until the first toggle, which differs from an empty list: undefined falls back to
  // the booked slots, and an empty list means that all were given back. The leave guard also
  // relies on the difference.
  const [picked, setPicked] = useState<BusinessMeetingTimeslot[]>();
  const isOpen = useIsOpen();
  // The slots as `book` last reloaded them. Once set, they take precedence over those of the first
  // load.
  const [latest, setLatest] = useState<BusinessMeetingTimeslot[]>();

  const slots = latest ?? loading.value ?? [];
  // What the exhibitor held when these slots were loaded. It is the starting selection and the
  // base against which `book` merges. A meeting starts with nothing selected.
  const before = isBooking ? bookedIn(slots) : [];
  const selection = picked ?? before;
  const isSelected = (slot: BusinessMeetingTimeslot) => selection.some(({ key }) => key === slot.key);
  // Uses `||` and not `??` so that a quota of 0 also becomes 1.
  const maximum = isBooking ? props.maxSelectionNb || 1 : 1;

  // A selected slot is released in either mode. Otherwise a meeting replaces its single choice,
  // and an exhibitor adds the slot while below the quota. At the quota the click has no effect, so
  // one slot must be released first.
  function toggle(slot: BusinessMeetingTimeslot) {
    if (isSelected(slot)) setPicked(selection.filter(({ key }) => key !== slot.key));
    else if (!isBooking) setPicked([slot]);
    else if (selection.length < maximum) setPicked([...selection, slot]);
  }
  /** Lays the choice over that of colleagues. If both are too many together, the picker shows them all. */
  async function book({ exhibitor, save, onCompleted }: BookingModeProps): Promise<void> {
    // Without request managers there is nothing to ask, so the slots on screen stand in for the
    // answer.
    const load = async () => (managers ? fetchExhibitorSlots(managers, exhibitor.id) : slots);
    const current = await load();
    // `before` and `selection` are those of the render in which the user validated, so the state
    // updates below do not change them during this run. On a later attempt, the reloaded bookings
    // are the base and the merged list is the selection.
    const merged = mergeChanges(before, selection, bookedIn(current));
    setLatest(current);
    setPicked(merged);
    // Both states are set before this check, so an open picker already shows the merged selection
    // with its excess notice. A toast replaces the notice if the picker has been closed meanwhile.
    // Either way nothing is saved and `onCompleted` is not called.
    if (exceeds(merged, bookedIn(current), maximum)) {
      if (!isOpen()) renderToast(texts.translate('actions.datanotsaved'), 'error');
      return;
    }
    // The second function reloads the bookings and tells whether they are already the merged ones,
    // by key and regardless of order.
    await unlessDone(
      () => save(merged),
      async () => isSameValue(keysOf(bookedIn(await load())), keysOf(merged)),
    );
    onCompleted(merged);
  }
  // A meeting's `selection[0]` exists here because the button is disabled while nothing is
  // selected. A failed booking is reported and skips `onCompleted`, so the merged selection stays
  // on screen for another try.
  const validate = () =>
    isBooking ? book(props).catch(reportSaveFailure(texts)) : props.onCompleted(selection[0]);

  const days = daysOf(slots, timeZone);
  // Narrows the list to the chosen day, while the selection and its count span all days. With no
  // days the optional chaining gives undefined for each slot, and the list is empty.
  const ofDay = slots.filter((slot) => days[dayIndex]?.isSame(slotStart(slot, timeZone), 'day'));
  return (
    <ModalWithFooter className={classNames('timeslotpicker bloctheme', theme && `bloctheme-${theme}`)}>
      <LeaveGuard when={isBooking && picked !== undefined} />
      <ModalContent>
        <h3 className="modaltitle bloc-accent">{title}</h3>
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
        <TimeslotList slots={ofDay} availabilityOf={availability} isSelected={isSelected} onToggle={toggle} />
      </ModalContent>
      <ModalFooter>
        {exceeds(selection, before, maximum) && (
          <p className="excess" role="alert">
            <AppTextLabel
              i18n="businessmeetings.timeslots.excess"
              inject={{ count: selection.length, maximum }}
            />
          </p>
        )}
        {isBooking && slots.length > 0 && (
          <output className="count">
            {selection.length} / {maximum}
          </output>
        )}
        <button type="button" className="lightbtn" onClick={() => props.onCompleted()}>
          <AppTextLabel i18n="actions.cancel" />
        </button>
        <AsyncButton disabled={selection.length === 0} onClick={validate}>
          <AppTextLabel i18n="actions.validate" />
        </AsyncButton>
      </ModalFooter>
    </ModalWithFooter>
  );
}
