/*
 * Turns sessions, agenda items or the event itself into a `CalendarFile`, the plain data that
 * `saveCalendar` writes out. Each exported builder translates the titles and descriptions, maps
 * its records to entries and chooses the file name. Sessions always pass through `sessionEntry`;
 * for agenda items, `agendaEntry` then lays their own dates and location over the result. Both
 * list builders end in `listFile`, which adds the event title.
 */
import dayjs from 'dayjs';
import type { DateText, EventDetail, Session } from '#app/types/records.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { nameWithCompany } from '../personNames.ts';
import { type AgendaItem, calledOffTextKey } from '../shared/agendaItems.ts';
import { firstSlot, roomOf } from '../shared/schedule.ts';

/** What each export puts into its calendar file. */

export interface CalendarEntry {
  /** Of the session, the meeting or the event. */
  id: string;
  subject: string;
  description: string;
  location: string | undefined;
  startDate: DateText | undefined;
  endDate: DateText | undefined;
}

export interface CalendarFile {
  /** Without the extension. */
  name: string;
  entries: CalendarEntry[];
}

type Text = I18nResource['translateBag'];

/** Sets a meeting that was declined apart from those that take place. */
export function calledOffPrefix(
  item: AgendaItem,
  userId: string | undefined,
  { translate }: I18nResource,
): string {
  // For a session the type check gives false, so the prefix stays empty.
  const textKey = item.type === 'meeting' && calledOffTextKey(item.meeting, userId);
  return textKey ? `${translate(textKey)} - ` : '';
}

function sessionEntry(session: Session, text: Text): CalendarEntry {
  const slot = firstSlot(session);
  return {
    id: session.id,
    subject: text(session.title),
    description: text(session.description),
    location: roomOf(slot),
    startDate: slot?.startDate,
    endDate: slot?.endDate,
  };
}

/**
 * Sets the seconds to zero: 2026-06-12T10:00:45 becomes 2026-06-12T10:00:00. The guard is needed
 * because dayjs reads undefined as the current time, which would date an undated item to now.
 */
const withoutSeconds = (date: DateText | undefined) => date && dayjs(date).format('YYYY-MM-DDTHH:mm:00');

function agendaEntry(item: AgendaItem, text: Text, calledOff: string): CalendarEntry {
  const { id, location, persons } = item;
  const common = {
    id,
    location,
    startDate: withoutSeconds(item.startDate),
    endDate: withoutSeconds(item.endDate),
  };
  // `common` is spread last so that the item's dates and location replace those of the session's
  // first slot, even where they are undefined.
  if (item.type === 'session') return { ...sessionEntry(item.session, text), ...common };
  // A person without a company adds an empty array, which flatMap drops, so no stray commas
  // appear. If the list ends up empty, the brackets in the subject go too.
  const companies = persons.flatMap(({ company }) => company || []).join(', ');
  const participants = persons.map((person) => nameWithCompany(person, ' : ')).join('; ');
  return {
    ...common,
    subject: calledOff + text(item.title) + (companies && ` (${companies})`),
    description: participants && ` ${participants}`,
  };
}

/**
 * With the event title "Expo", the subject "Talk" becomes "Talk ---- Expo" in a file named
 * "Sessions-Expo". Entries are copied, not changed in place.
 */
function listFile(entries: CalendarEntry[], eventTitle: string): CalendarFile {
  return {
    name: `Sessions-${eventTitle}`,
    entries: entries.map((entry) => ({ ...entry, subject: `${entry.subject} ---- ${eventTitle}` })),
  };
}

export function eventFile(event: EventDetail, text: Text): CalendarFile {
  const { id, city, startDate, endDate } = event;
  const subject = text(event.title);
  return {
    name: subject,
    entries: [{ id, subject, description: text(event.description), location: city, startDate, endDate }],
  };
}

export function sessionFile(session: Session, text: Text): CalendarFile {
  const entry = sessionEntry(session, text);
  return { name: `session-${entry.subject}`, entries: [entry] };
}

export const sessionsFile = (sessions: readonly Session[], event: EventDetail, text: Text): CalendarFile =>
  listFile(
    sessions.map((session) => sessionEntry(session, text)),
    text(event.title),
  );

export const agendaFile = (
  items: readonly AgendaItem[],
  event: EventDetail,
  userId: string | undefined,
  texts: I18nResource,
): CalendarFile =>
  listFile(
    items.map((item) => agendaEntry(item, texts.translateBag, calledOffPrefix(item, userId, texts))),
    texts.translateBag(event.title),
  );
