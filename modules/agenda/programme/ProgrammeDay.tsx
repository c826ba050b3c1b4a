/*
 * Draws the entries of one programme day, either alone or below a numbered heading when all days
 * are shown. The entries are first reduced to those the user may see, then laid out as a flat list
 * or in groups by clock hour. Both layouts show a growing part of the entries, closed by a marker,
 * and hand them to the same component, which decides where a time is written.
 */
import { useMemo } from 'react';
import { getMoment } from '#app/components/labels/dates.ts';
import { useGrowingList } from '#app/components/layout/useGrowingList.tsx';
import { PartBoundary } from '#app/pages/frame/PartBoundary.tsx';
import { isAllowed } from '#modules/content/shared/sessionHelpers.ts';
import { EventAgendaItem } from './EventAgendaItem.tsx';
import { groupByHour, haveSameSlot, sortWithinHours } from './programmeModel.ts';
import type { EntryContext, EventAgendaDay, EventAgendaEntry } from './programmeTypes.ts';

interface DayProps {
  context: EntryContext;
  day: EventAgendaDay;
}

/**
 * Only French and English have a word here; in other languages the heading starts with the number.
 */
const dayWords: Record<string, string | undefined> = { fr: 'Jour', en: 'Day' };

export function InlineDay({ context, day, number }: DayProps & { number: number }) {
  const { i18n, properties } = context;
  return (
    <div className="inline-day">
      <div className="day-label">
        <h3 className="bloc-accent">{`${dayWords[i18n.currentLanguageCode ?? ''] ?? ''} ${number} : `}</h3>
        <span className="text">
          {' '}
          {day.day && getMoment(i18n, day.day).format(properties.dayFormat || 'LL')}
        </span>
      </div>
      <ProgrammeDay context={context} day={day} />
    </div>
  );
}

/** The entries of a day that the user may see, by clock hour or as a flat list. */
export function ProgrammeDay({ context, day }: DayProps) {
  const person = context.user.currentUser?.detail;
  // The memo keeps the array's identity between renders, on which the sorting memo in HourGroups
  // depends.
  const items = useMemo(() => day.items?.filter((item) => isAllowed(item, person)) ?? [], [day, person]);
  const List = context.properties.disableGroupItemsByHour ? FlatList : HourGroups;
  return <List context={context} day={day} items={items} />;
}

interface EntriesProps extends DayProps {
  items: readonly EventAgendaEntry[];
}

function FlatList({ context, day, items }: EntriesProps) {
  // The key combines bloc and day, so that lists of different days aren't taken for the same one.
  const { shown, endMarker } = useGrowingList(items, `${context.id}/${day.day}`);
  return (
    <div className="groups stdgroups bloc-lightborder">
      <div className="itemperline">
        <Entries context={context} day={day} items={shown} />
      </div>
      {endMarker}
    </div>
  );
}

function HourGroups({ context, day, items }: EntriesProps) {
  const { i18n, theme, properties } = context;
  const { groupByTimeSlot, timeFormat } = properties;
  const language = i18n.currentLanguageCode;
  // Sorting comes before the list is cut to its shown part. The other way round, entries added
  // later could slip in between those already on screen.
  const ordered = useMemo(
    () => sortWithinHours(items, language, groupByTimeSlot),
    [items, language, groupByTimeSlot],
  );
  const { shown, endMarker } = useGrowingList(ordered, `${context.id}/${day.day}`);
  const colour = theme?.lightBg?.backgroundColor;
  // Only the shown entries are grouped, so the last hour can still gain some as the list grows.
  // Entries without an hour form a group with the key 0 and no heading.
  return (
    <div className="groups hourgroups bloc-lightborder">
      {groupByHour(shown).map(({ hour, items: entries }) => (
        <div
          key={hour ?? 0}
          className="group"
          style={colour ? { borderBottom: `1px dashed ${colour}` } : undefined}
        >
          {hour !== undefined && (
            <div className="hour bloc-extralightbg bloc-accent">
              {getMoment(i18n, hour).format(timeFormat || 'HH:mm')}
            </div>
          )}
          <div className="agendaitemswrapper">
            <Entries context={context} day={day} items={entries} />
          </div>
        </div>
      ))}
      {endMarker}
    </div>
  );
}

/**
 * With `groupByTimeSlot`, an entry in the same slot as the one before it gets a blank time: of two
 * sessions from 10:00 to 10:30, only the first shows it. The comparison starts afresh in each hour
 * group, as the first entry has no predecessor. The boundary around each entry confines a failure
 * in rendering to that entry.
 */
function Entries({ context, day, items }: EntriesProps) {
  return items.map((item, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: ids are optional, and a session may be listed twice
    <PartBoundary key={`${index} ${item.id}`} name="programme entry" record={item}>
      <EventAgendaItem
        context={context}
        day={day}
        item={item}
        displayTime={!context.properties.groupByTimeSlot || !haveSameSlot(item, items[index - 1])}
      />
    </PartBoundary>
  ));
}
