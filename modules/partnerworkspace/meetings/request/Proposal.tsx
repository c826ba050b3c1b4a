/*
 * Shows the place and the time slots of a proposal as a group of toggle buttons. It keeps no
 * choice of its own: a click hands the slot to `onSelect`, and the button is marked once the
 * parent passes that slot back as `selected`.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { getMoment } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { eventClockText } from '#app/helpers/eventTime.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import type { DateText } from '#app/types/records.ts';
import type { MeetingRequestPayload, MeetingTimeslot } from '#modules/networking/shared/extendedFields.ts';
import { slotKey } from '#modules/networking/shared/timeslots.ts';

interface ProposalProps {
  proposal: MeetingRequestPayload;
  selected: MeetingTimeslot | undefined;
  onSelect(slot: MeetingTimeslot): void;
}

/** The place that an attendee has proposed, and the slots to choose from. */
export function Proposal({ proposal: { location, timeslots }, selected, onSelect }: ProposalProps) {
  const { i18n } = useI18nResource();
  const timeZone = useEventTimeZone();
  // Without slots nothing is shown, not even a proposed location. The check stands after both
  // hooks, because React needs them to run in the same order on each render.
  if (timeslots.length === 0) return null;
  // Passes each date through `eventClockText` with the event's time zone before formatting, so
  // start and end are treated alike.
  const timeOf = (date: DateText, format: string) =>
    getMoment(i18n, eventClockText(date, timeZone)).format(format);
  return (
    <>
      {location && (
        <div className="location">
          <AppTextLabel component="div" className="caption" i18n="businessmeetings.request.location" />
          {location}
        </div>
      )}
      <fieldset className="timeslots">
        <AppTextLabel component="legend" className="caption" i18n="businessmeetings.request.picktimeslot" />
        {timeslots.map((slot) => {
          // Compared by key rather than by identity, so that an equal slot from another parse of
          // the request still matches. With nothing selected, no button is pressed.
          const isSelected = selected !== undefined && slotKey(slot) === slotKey(selected);
          return (
            <button
              key={slotKey(slot)}
              type="button"
              className={classNames('bubble lightbtn', isSelected && 'checked selected')}
              aria-pressed={isSelected}
              onClick={() => onSelect(slot)}
            >
              {timeOf(slot.startDate, 'L HH:mm')} - {timeOf(slot.endDate, 'HH:mm')}
            </button>
          );
        })}
      </fieldset>
    </>
  );
}
