/*
 * Draws a slot that users fill with sessions of their own. It lists the registered sessions that
 * start in the slot and offers a link to the session list, narrowed to the same day and times.
 * List and link both take their limits from the entry's start and end. The sessions found are
 * turned into programme entries, so that they look like the others.
 */
import dayjs from 'dayjs';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { stringifyQuery } from '#app/helpers/urls/queryString.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { Session } from '#app/types/records.ts';
import { sortSessionsByDate } from '#modules/content/shared/sessionHelpers.ts';
import { sortableTime } from '#modules/content/shared/sortableTime.ts';
import { getRegisteredSessions } from '../shared/agendaItems.ts';
import { firstSlot } from '../shared/schedule.ts';
import { EntryFrame, EntryTexts } from './EntryFrame.tsx';
import { EventAgendaSessionItem } from './EventAgendaSessionItem.tsx';
import { sessionEntry } from './programmeModel.ts';
import type { EntryProps } from './programmeTypes.ts';

/** The user's sessions that start within the picker's slot, both ends included. Without an end, it lasts all day. */
function pickedSessions({ context: { event, user, i18n }, item }: EntryProps): Session[] {
  if (!event.data) return [];
  const from = sortableTime(item.startDate ?? '');
  // For a start on 12 June at 10:00 without an end, the slot reaches to the last millisecond of 12
  // June.
  const to = item.endDate ? sortableTime(item.endDate) : dayjs(item.startDate).endOf('day').valueOf();
  // `filter` returns a new array, so sorting in place leaves the list of registered sessions
  // untouched.
  return getRegisteredSessions(user.currentUser, event.data)
    .filter((session) => {
      // Only the start of the first slot counts. With a picker from 10:00 to 10:30, a session from
      // 09:45 to 10:15 is left out, while one starting at exactly 10:30 is included.
      const start = sortableTime(firstSlot(session)?.startDate ?? '');
      return start >= from && start <= to;
    })
    .sort(sortSessionsByDate(i18n));
}

/** The list of sessions, filtered by the picker's day and times. */
function choiceUrl({ context, day, item }: EntryProps): string {
  const url = context.urlservice.pageUrl(item.url || 'sessions');
  // The switch drops the day as well as the times.
  if (item.disableTimeSlotFilter) return url;
  // A slot on 12 June 2026 from 10:00 to 10:30 gives
  // `timeslotday=2026-06-12&timeslottimefrom=10%3A00&timeslottimeto=10%3A30`.
  const query = stringifyQuery({
    timeslotday: day.day && dayjs(day.day).format('YYYY-MM-DD'),
    timeslottimefrom: item.startDate && dayjs(item.startDate).format('HH:mm'),
    timeslottimeto: item.endDate && dayjs(item.endDate).format('HH:mm'),
  });
  // A configured `url` may already have a query, and a second question mark would break it.
  return `${url}${url.includes('?') ? '&' : '?'}${query}`;
}

/** An open slot in which the user chooses among parallel sessions. */
export function EventAgendaSessionPickerItem(props: EntryProps) {
  const { context, day, item, timeLabel } = props;
  // Decides on both the list and the button. The picked sessions are rendered without a time
  // label, so they have no time column inside the picker's own.
  const picked = pickedSessions(props);
  return (
    <EntryFrame
      id={item.id && `sessionpicker-${item.id}`}
      className="sessionpicker bloc-accent2border"
      timeLabel={timeLabel}
    >
      <EntryTexts context={context} item={item} />
      {picked.length > 0 && (
        <div className="pickedsessions">
          {picked.map((session) => (
            <EventAgendaSessionItem
              key={session.id}
              context={context}
              day={day}
              item={sessionEntry(session)}
            />
          ))}
        </div>
      )}
      {/* A seat in a session with a quota settles the choice. */}
      {!picked.some(({ quota }) => quota) && (
        <div className="actions">
          <RouterLink role="button" to={choiceUrl(props)}>
            <DynLabel i18n={item.buttonLabel} textKey="eventagenda.addsession" />
          </RouterLink>
        </div>
      )}
    </EntryFrame>
  );
}
