import './AttendeeAnswer.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';

/** The reason that an attendee gave for declining. */
export function AttendeeAnswer({ notes }: { notes: string }) {
  return (
    <div className="attendeeanswer">
      <AppTextLabel className="caption" i18n="businessmeeting.meetinglist.grid.deny" />
      <p>{notes}</p>
    </div>
  );
}
