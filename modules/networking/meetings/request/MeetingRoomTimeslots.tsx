/*
 * Shows the picked slots in order of start, in the event's time zone, on a labelled button. The
 * selection stays with the parent: a click only calls `onPick`, and new slots come back through
 * the props.
 */
import { type Ref, useId } from 'react';
import { Field } from '#app/components/controls/Field.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import type { MeetingTimeslot } from '../../shared/extendedFields.ts';
import { slotText } from '../../shared/timeslots.ts';
import { byStart } from './slotRules.ts';

interface MeetingRoomTimeslotsProps {
  /**
   * Attached to the button itself, not to the field around it.
   */
  ref: Ref<HTMLButtonElement>;
  slots: readonly MeetingTimeslot[];
  error: string | undefined;
  onPick(): void;
}

/** The selected meeting-room slots, as a button that opens the picker. */
export function MeetingRoomTimeslots({ ref, slots, error, onPick }: MeetingRoomTimeslotsProps) {
  const { translate, i18n } = useI18nResource();
  const timeZone = useEventTimeZone();
  // The button's accessible name joins the field's label with this id. With the label alone,
  // aria-labelledby would override the button's content and the picked slots would not be read
  // out.
  const valueId = useId();
  return (
    <Field label={translate('meetingrequest.timeslots')} error={error}>
      {(control) => (
        <button
          {...control}
          ref={ref}
          type="button"
          className="meetingroomtimeslots plainbtn"
          aria-labelledby={`${control['aria-labelledby']} ${valueId}`}
          onClick={onPick}
        >
          <span id={valueId}>
            {slots.length === 0 && translate('meetingrequest.picktimeslot')}
            {byStart(slots).map((slot) => (
              <span key={slot.key}>{slotText(i18n, slot, timeZone)}</span>
            ))}
          </span>
          <i className="velmar-calendar bloc-accent" aria-hidden="true" />
        </button>
      )}
    </Field>
  );
}
