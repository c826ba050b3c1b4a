/*
 * Shows the slots proposed for a meeting, as buttons or as plain text, with times in the event's
 * time zone. Buttons need both a handler and a real choice. The selection itself belongs to the
 * caller, which receives the clicked slot and passes the selected one back.
 */
import '#modules/networking/shared/slotChoice.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import type { MeetingTimeslot } from '#modules/networking/shared/extendedFields.ts';
import { slotKey, slotText } from '#modules/networking/shared/timeslots.ts';

interface ProposedSlotsProps {
  slots: readonly MeetingTimeslot[];
  /**
   * Must be one of the objects in slots, because it is compared by identity; an equal copy would
   * not be marked.
   */
  selected?: MeetingTimeslot | undefined;
  /** Makes the slots selectable, if there are several. */
  onSelect?(slot: MeetingTimeslot): void;
}

export function ProposedSlots({ slots, selected, onSelect }: ProposedSlotsProps) {
  const { i18n } = useI18nResource();
  const timeZone = useEventTimeZone();
  if (slots.length === 0) return null;
  // A single slot is plain text under the singular caption even with onSelect given, so the caller
  // has to treat it as chosen without a click.
  const hasSeveral = slots.length > 1;
  return (
    <div className="timeslots">
      <AppTextLabel
        className="caption"
        i18n={hasSeveral ? 'networking.meetings.timeslots' : 'networking.meetings.timeslot'}
      />
      {slots.map((slot) =>
        hasSeveral && onSelect ? (
          <button
            key={slot.key ?? slotKey(slot)}
            type="button"
            className="timeslot plainbtn"
            aria-pressed={slot === selected}
            onClick={() => onSelect(slot)}
          >
            <span className={classNames('bubble', slot === selected && 'selected bloc-accentbg')}>
              {slotText(i18n, slot, timeZone)}
              {slot === selected && <i className="velmar-check" aria-hidden="true" />}
            </span>
          </button>
        ) : (
          <div key={slot.key ?? slotKey(slot)} className="timeslot">
            {slotText(i18n, slot, timeZone)}
          </div>
        ),
      )}
    </div>
  );
}
