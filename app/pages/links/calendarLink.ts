import type { TemplateLink } from '#app/types/templates.ts';

const calendarActions = ['addEventToCalendar', 'addSessionsToCalendar'];

/** Links that save a calendar file instead of leading somewhere. */
export const isCalendarLink = (link: TemplateLink | null | undefined): boolean =>
  calendarActions.includes(link?.action ?? '');
