import dayjs, { type Dayjs } from 'dayjs';
import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { textIn } from '#app/helpers/texts/textIn.ts';
import type { DateText, Session } from '#app/types/records.ts';
import { sortableTime } from '#modules/content/shared/sortableTime.ts';
import { byText } from '#modules/content/shared/textOrder.ts';
import { firstSlot, sortByStart } from '../shared/schedule.ts';
import type {
  EventAgendaDay,
  EventAgendaEntry,
  EventAgendaProperties,
  EventAgendaTemplate,
} from './programmeTypes.ts';

/** Which entries the programme shows on each day, and how they are grouped. */

/** The start of the date's day. */
export const dayKey = (date: DateText | Dayjs): DateText => dayjs(date).format('YYYY-MM-DD[T00:00]');

export const emptyDay = (day: DateText): EventAgendaDay => ({
  day,
  openingStart: day,
  openingEnd: day,
  items: [],
});

export function sessionEntry(session: Session): EventAgendaEntry {
  const { id, title, description, forKinds } = session;
  const slot = firstSlot(session);
  return {
    kind: 'Session',
    id,
    title,
    description,
    forKinds,
    startDate: slot?.startDate,
    endDate: slot?.endDate,
  };
}

/** The sessions that the bloc adds to its template. `scope` is what its filters read besides the session. */
export function addedSessions(
  sessions: readonly Session[],
  { disableAutoPopulateWithSessions, sessionsFilterExpr, sessionsFilter }: EventAgendaProperties,
  scope: object,
): readonly Session[] {
  if (disableAutoPopulateWithSessions) return [];
  if (!sessionsFilterExpr && !sessionsFilter) return sessions;
  const matches = getPredicate(sessionsFilterExpr ?? sessionsFilter);
  return sessions.filter((session) =>
    matches({ ...scope, ...(sessionsFilterExpr ? { entity: session } : session) }),
  );
}

/** The programme's day at that date. None when the template has it twice. */
export function findDay<Day extends EventAgendaDay>(
  days: readonly Day[],
  date: DateText | Dayjs | undefined,
) {
  const key = date && dayKey(date);
  const found = days.filter(({ day }) => day && dayKey(day) === key);
  return found.length === 1 ? found[0] : undefined;
}

function displayedDays(days: EventAgendaDay[], display: readonly string[] | undefined): EventAgendaDay[] {
  if (!display) return days;
  return days
    .map((day) => ({ ...day, items: day.items?.filter((item) => display.includes(item.display ?? '')) }))
    .filter(({ items }) => items?.length);
}

/** The template's days with the sessions added, each in time order. Does not change the template. */
export function buildProgramme(
  template: EventAgendaTemplate | undefined,
  pages: readonly Dayjs[],
  sessions: readonly Session[],
  display?: readonly string[],
): EventAgendaDay[] {
  if (!template?.days) return [];
  const written = displayedDays(template.days, display);
  const days = (written.length ? written : pages.map((page) => emptyDay(dayKey(page)))).map((day) => ({
    ...day,
    items: [...(day.items ?? [])],
  }));

  // Thousands of sessions share a few start times, so each time is resolved once.
  const dayByStart = new Map<DateText | undefined, (typeof days)[number] | undefined>();
  for (const entry of sessions.map(sessionEntry)) {
    if (!dayByStart.has(entry.startDate)) dayByStart.set(entry.startDate, findDay(days, entry.startDate));
    dayByStart.get(entry.startDate)?.items.push(entry);
  }
  return days.map((day) => ({ ...day, items: sortByStart(day.items) }));
}

export interface HourGroup {
  /** The start of the clock hour. Undefined for entries without a start. */
  hour: number | undefined;
  items: EventAgendaEntry[];
}

const startOf = ({ startDate }: EventAgendaEntry) => (startDate ? sortableTime(startDate) : 0);

/** Orders entries by start, then by title. */
export function sortWithinHours(
  entries: readonly EventAgendaEntry[],
  language: string | null,
  pickersLast = false,
): EventAgendaEntry[] {
  const byTitle = byText<EventAgendaEntry>(({ title }) => textIn(title, language));
  return entries
    .map((entry) => ({
      entry,
      start: startOf(entry),
      rank: Number(pickersLast && entry.kind === 'SessionPicker'),
    }))
    .sort((a, b) => a.start - b.start || a.rank - b.rank || byTitle(a.entry, b.entry))
    .map(({ entry }) => entry);
}

/** Groups entries that are in time order by clock hour. */
export function groupByHour(entries: readonly EventAgendaEntry[]): HourGroup[] {
  const groups: HourGroup[] = [];
  for (const entry of entries) {
    const hour = entry.startDate ? new Date(startOf(entry)).setMinutes(0, 0, 0) : undefined;
    const last = groups.at(-1);
    if (last && last.hour === hour) last.items.push(entry);
    else groups.push({ hour, items: [entry] });
  }
  return groups;
}

export const haveSameSlot = (a: EventAgendaEntry, b: EventAgendaEntry | undefined): boolean =>
  b !== undefined && a.startDate === b.startDate && a.endDate === b.endDate;
