import type { TemplateLink } from '#app/types/templates.ts';

const calendarActions = ['addEventToCalendar', 'addSessionsToCalendar'];

/** Whether the link saves a calendar file instead of navigating. */
export const isCalendarLink = (link: TemplateLink | null | undefined): boolean =>
  calendarActions.includes(link?.action ?? '');
