import dayjs from 'dayjs';
import { getEventAgenda } from '#app/data/storage/templateGetters.ts';
import { eventClockText } from '#app/helpers/eventTime.ts';
import { parseQuery } from '#app/helpers/urls/queryString.ts';
import { pageInQuery } from '#app/lists/listQuery.ts';
import type { BlocDataInit } from '#app/types/pages.ts';
import type { DateText, Session } from '#app/types/records.ts';
import type { EventState } from '#app/types/state.ts';
import { eventDays, firstSlot, getDays } from '../shared/schedule.ts';
import { dayKey, emptyDay } from './programmeModel.ts';
import type {
  EventAgendaBlocState,
  EventAgendaDay,
  EventAgendaProperties,
  EventAgendaTemplate,
} from './programmeTypes.ts';

const keysOf = (days: readonly EventAgendaDay[]) => days.flatMap(({ day }) => (day ? dayKey(day) : []));

/** Appends an empty day for each day that has sessions and that the template lacks. */
function withSessionDays(days: readonly EventAgendaDay[], sessions: readonly Session[]): EventAgendaDay[] {
  const known = new Set(keysOf(days));
  const starts = new Set(sessions.flatMap((session) => firstSlot(session)?.startDate || []));
  const missing = [...new Set([...starts].map(dayKey))].filter((key) => !known.has(key));
  return [...days, ...missing.map(emptyDay)];
}

/** The template with its dates as the event's clocks show them. Organisers' tools may add an offset. */
function withClockTexts(
  template: EventAgendaTemplate | undefined,
  timeZone: string | undefined,
): EventAgendaTemplate | undefined {
  const read = (date: DateText | undefined) => date && eventClockText(date, timeZone);
  return (
    template && {
      ...template,
      days: template.days?.map(({ day, items, ...rest }) => ({
        ...rest,
        day: read(day),
        items: items?.map((item) => ({
          ...item,
          startDate: read(item.startDate),
          endDate: read(item.endDate),
        })),
      })),
    }
  );
}

/** The agenda's template and the days to turn over. An organiser may add one while the programme is open. */
export function agendaDays(
  event: EventState,
  { tinyUrl, agenda, disableAutoPopulateWithSessions }: Partial<EventAgendaProperties> = {},
): Pick<EventAgendaBlocState, 'agendaTemplate' | 'days'> {
  const template = withClockTexts(getEventAgenda(event.data, tinyUrl) ?? agenda, event.detail?.timeZone);
  const written = disableAutoPopulateWithSessions ? keysOf(template?.days ?? []).sort() : [];

  return {
    agendaTemplate:
      template?.days && !disableAutoPopulateWithSessions
        ? { days: withSessionDays(template.days, event.data?.sessions.data ?? []) }
        : template,
    days: written.length
      ? getDays(dayjs(written[0]), dayjs(written.at(-1)))
      : eventDays(event.detail, event.data?.sessions.data),
  };
}

export const blocEventAgendaData: BlocDataInit<EventAgendaProperties, EventAgendaBlocState> = (
  page,
  blocState,
  content,
  { event },
) => {
  Object.assign(blocState, agendaDays(event, content.properties));
  blocState.pageCount = blocState.days?.length ?? 0;
  // When templates change, the page is initialised again with the URL that it was opened with, outdated by then.
  if (blocState.openedWith === page.pageargs) return;
  blocState.openedWith = page.pageargs;
  blocState.currentPage = pageInQuery(parseQuery(page.pageargs?.location.search)) ?? 0;
};
