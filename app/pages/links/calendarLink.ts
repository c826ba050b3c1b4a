import type { OpenRecord, Session } from '#app/types/records.ts';
import type { TemplateLink } from '#app/types/templates.ts';

const calendarActions = ['addEventToCalendar', 'addSessionsToCalendar'];

/** Whether the link saves a calendar file instead of navigating. */
export const isCalendarLink = (link: TemplateLink | null | undefined): boolean =>
  calendarActions.includes(link?.action ?? '');

/** The sessions among a bloc's items. The rows of an agenda wrap a session or a meeting. */
export function sessionsOfItems(items: unknown): Session[] {
  if (!Array.isArray(items)) return [];
  return items.flatMap((item: OpenRecord) => (item.meeting ? [] : [(item.session ?? item) as Session]));
}
