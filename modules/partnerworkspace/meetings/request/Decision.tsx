/*
 * Renders the outcome that the request form shows in place of its fields once `DecidedOtherwise`
 * has stopped an update.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import type { Meeting } from '#app/types/records.ts';
import { slotText } from '#modules/networking/shared/timeslots.ts';
import { decisionText } from '../latestMeeting.ts';
import { scheduleOf } from '../list/meetingListRules.ts';

/** Tells what somebody else has decided about the meeting; if they have accepted it, also when and where. */
export function Decision({ meeting }: { meeting: Meeting }) {
  const texts = useI18nResource();
  const timeZone = useEventTimeZone();
  // Takes the schedule from the same helper as the list, so both show the same time and place.
  const { startDate, endDate, place } = scheduleOf(meeting);
  // An accepted meeting without a start shows only the sentence, and a missing place leaves no
  // separator behind.
  return (
    <div className="decision" role="alert">
      <p>{decisionText(texts, meeting)}</p>
      {meeting.status === 'Accepted' && startDate && (
        <p className="name">
          {[slotText(texts.i18n, { startDate, endDate }, timeZone), place].filter(Boolean).join(' · ')}
        </p>
      )}
    </div>
  );
}
