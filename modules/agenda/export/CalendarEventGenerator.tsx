/*
 * Renders a link that builds a calendar file on click and shows a busy state meanwhile. The link's
 * type decides between the event itself and a list of sessions. Sessions come from the given items
 * or, without them, from the server, and pass a permission check before they are written.
 */
import '#app/components/controls/AsyncButton.css';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { sessionApi } from '#app/data/endpoints/sessionApi.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { ActionAnchor } from '#app/pages/links/ActionAnchor.tsx';
import type { CalendarEventGeneratorProps } from '#app/pages/links/calendarExport.tsx';
import type { Session } from '#app/types/records.ts';
import type { EventState } from '#app/types/state.ts';
import { isAllowed } from '#modules/content/shared/sessionHelpers.ts';
import { firstSlot, roomOf } from '../shared/schedule.ts';
import { eventFile, sessionsFile } from './calendarFiles.ts';
import { saveCalendar } from './saveCalendar.ts';
import { useCalendarExport } from './useCalendarExport.ts';

/**
 * Resolves to an empty list when there are no request managers. Where a room has to be filled in,
 * the session is copied with its first slot as the only one, and the room name stays undefined if
 * the device does not know the session.
 */
async function fetchAllSessions({ requestManagers, data }: EventState): Promise<Session[]> {
  if (!requestManagers) return [];
  const sessions = await sessionApi.sessionsDataSource(requestManagers).query(null, ['timeslots']);
  // The query does not expand rooms, so a missing one comes from the local record.
  return sessions.map((session) => {
    const slot = firstSlot(session);
    if (!slot || roomOf(slot)) return session;
    const local = data?.sessions.findOne({ id: session.id });
    return { ...session, timeslots: [{ ...slot, roomName: local && roomOf(firstSlot(local)) }] };
  });
}

/** A template link that saves the event, or its sessions, as a calendar file. */
export function CalendarEventGenerator({
  type,
  items,
  title,
  icon,
  className,
  role,
  style,
}: CalendarEventGeneratorProps) {
  const { translateBag } = useI18nResource();
  const { isBusy, onClickOf } = useCalendarExport();
  const generate = onClickOf(async (event, state) => {
    // The comparison ignores case, and any other type, or none, saves the event.
    if (type?.toLowerCase() !== 'addsessionstocalendar')
      return saveCalendar(eventFile(event, translateBag), event);
    // An empty list counts as no items and leads to the server too.
    const sessions = items?.length ? items : await fetchAllSessions(state.event);
    // The check covers given items as well as fetched ones, so neither source can bring a session
    // into the file that the user may not see.
    const allowed = sessions.filter((session) => isAllowed(session, state.user.currentUser?.detail));
    return saveCalendar(sessionsFile(allowed, event, translateBag), event);
  });
  // React leaves out attributes that are undefined, so an idle link has no `aria-busy` at all.
  return (
    <ActionAnchor
      className={classNames(className, isBusy && 'asyncbutton busy') || undefined}
      aria-busy={isBusy || undefined}
      role={role}
      style={style}
      onClick={generate}
    >
      {icon}
      <DynLabel className="label" i18n={title} />
    </ActionAnchor>
  );
}
