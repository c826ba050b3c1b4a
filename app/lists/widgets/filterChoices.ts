/** What the filter widgets offer. */
import { getMoment } from '#app/components/labels/dates.ts';
import { translateBag } from '#app/components/labels/texts.ts';
import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import type { Collection, EventRepository } from '#app/types/database.ts';
import type { Predicate } from '#app/types/filters.ts';
import type { EntityFieldTemplate, OpenRecord, Timeslot, ValuesListEntry } from '#app/types/records.ts';
import type { I18nState, Label } from '#app/types/texts.ts';
import type { SearchableFieldSpec } from '../filters/filterTypes.ts';
import { firstSlotStart } from '../filters/recordCache.ts';
import { sortEntities } from '../filters/sortEntities.ts';
import type { PickerItem } from './pickerItems.ts';

/**
 * Ids become strings because selections are string arrays compared strictly: a numeric 12 would
 * never match a picked '12'.
 */
const pickerItem = (id: unknown, label: string): PickerItem => ({
  id: String(id),
  label,
  lowerCaseLabel: label.toLowerCase(),
});

const byLabel = (items: PickerItem[], order?: string) =>
  sortEntities(items, { propName: 'lowerCaseLabel', order });

/**
 * Sessions can share a slot. The map keeps one slot per id, the last one found; sessions without
 * slots add nothing.
 */
function distinctTimeslots(data: EventRepository, idProperty: string): Timeslot[] {
  const slots = data.sessions.data.flatMap(({ timeslots }) => timeslots ?? []);
  const distinct = new Map(slots.map((slot) => [slot[idProperty], slot]));
  return sortEntities([...distinct.values()], { propName: 'startDate' });
}

/** The records that an entity can refer to, by label; time slots by start. */
export function relatedItems(
  { fromEntities = '', mapping, entityFilter }: SearchableFieldSpec,
  data: EventRepository | null | undefined,
  i18n: I18nState,
): PickerItem[] {
  if (!data || !mapping) return [];
  const isOffered = entityFilter ? getPredicate(entityFilter) : () => true;
  // `mapping.label` can be one property or several, whose texts are joined with spaces. Numbers
  // are turned into text here and do not go through `translateBag`.
  const labelOf = (record: OpenRecord) =>
    [mapping.label ?? []]
      .flat()
      .map((property) => record[property])
      .map((value) => (typeof value === 'number' ? String(value) : translateBag(i18n, value as Label)))
      .join(' ')
      .trim();
  // Records that the entity filter rejects are kept and marked, so one that is already selected
  // still has a label to show.
  const toItem = (record: OpenRecord, label = labelOf(record)) => ({
    ...pickerItem(record[mapping.id], label),
    record,
    disablePick: !isOffered(record),
  });

  // Slots keep their order by start and are not sorted by label; one without a label shows its
  // formatted start instead.
  if (fromEntities === 'timeslots') {
    return distinctTimeslots(data, mapping.id).map((slot) =>
      toItem(slot, labelOf(slot) || getMoment(i18n, slot.startDate).format('LLL')),
    );
  }
  const collection = data[fromEntities as keyof EventRepository] as
    | Partial<Collection<OpenRecord>>
    | undefined;
  // The arrow function matters: passing `toItem` straight to `map` would hand it the index as the
  // label. An unknown collection gives an empty list.
  return byLabel((collection?.data ?? []).map((record) => toItem(record)));
}

/** A group of values is not a value itself. */
const leaves = (entries: ValuesListEntry[] | undefined): ValuesListEntry[] =>
  (entries ?? []).flatMap((entry) => (entry.valuesList?.length ? leaves(entry.valuesList) : entry));

/**
 * Without an 'az' or 'za' sort the values keep the order of the field's list. A value without a
 * translated label shows its key.
 */
export function valueItems(field: EntityFieldTemplate | undefined, i18n: I18nState): PickerItem[] {
  const items = leaves(field?.valuesList).map(({ key, labels }) =>
    pickerItem(key, translateBag(i18n, labels) || String(key)),
  );
  if (field?.valuesListSort === 'az') return byLabel(items);
  return field?.valuesListSort === 'za' ? byLabel(items, 'desc') : items;
}

/** The days on which a session starts, in order. */
export function sessionDays(
  data: EventRepository | null | undefined,
  basePredicate: Predicate<OpenRecord> = () => true,
): string[] {
  const sessions = data?.sessions.data.filter((session) => basePredicate(session)) ?? [];
  // Sessions without a first slot are skipped and repeated days are merged. The sort compares
  // text, so it is chronological only for days written year first, like 2026-06-12.
  return [...new Set(sessions.flatMap((session) => firstSlotStart(session)?.day ?? []))].sort();
}
