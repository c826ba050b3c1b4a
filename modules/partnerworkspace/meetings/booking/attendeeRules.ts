/*
 * Holds the rules of the attendee list that need no rendering: which meetings belong to a person,
 * which fields to request, how the filters become a server query and which status line to show.
 * The functions share no state and work only on their arguments. Filter conditions are passed
 * around as arrays, so that "no condition" is simply an empty array and disappears when they are
 * flattened.
 */
import type { ExhibitorBusinessMeetingStatus } from '#app/data/endpoints/partnerFrontApi.ts';
import { convertFromOldFormat } from '#app/data/filters/legacyFilterConverter.ts';
import { searchConditions } from '#app/data/filters/searchConditions.ts';
import { isPerson } from '#app/helpers/records/participants.ts';
import type { EntityFilterSet, FilterValue } from '#app/lists/filters/filterTypes.ts';
import { filterValues } from '#app/lists/filters/filterValues.ts';
import type { QueryExpression } from '#app/types/filters.ts';
import type { EntityTemplate, Meeting, OpenRecord, Person } from '#app/types/records.ts';

export interface BusinessMeetingAttendeeRow {
  person: Person;
  /** The exhibitor's business meetings with this attendee. */
  meetings: Meeting[];
  /** How many of them have each status. */
  meetingsStatus: Map<string, number>;
}

export function attendeeRow(person: Person, allMeetings: readonly Meeting[]): BusinessMeetingAttendeeRow {
  // A meeting counts only if the person takes part as a required attendee. Participants with an
  // exhibitor account and optional ones do not match.
  const meetings = allMeetings.filter(({ meetingPersons }) =>
    meetingPersons?.some(
      (participant) =>
        isPerson(participant, person.id) && !participant.exhibitorAccountId && !participant.isOptional,
    ),
  );
  const meetingsStatus = new Map<string, number>();
  for (const { status } of meetings) {
    // Meetings with the statuses A, B and A give A 2 and B 1. One without a status stays in the
    // list of meetings but is not counted.
    if (status) meetingsStatus.set(status, (meetingsStatus.get(status) ?? 0) + 1);
  }
  return { person, meetings, meetingsStatus };
}

export function attendeeSelects(fieldKeys: readonly string[]): OpenRecord {
  // Without configured columns the mail is requested, and with ["sector"] the job title and the
  // sector are. A key that appears twice ends up as one property.
  const more = fieldKeys.length > 0 ? ['jobTitle', ...fieldKeys] : ['mail'];
  const keys = ['id', 'firstname', 'lastname', 'company', ...more];
  return { $all: false, ...Object.fromEntries(keys.map((key) => [key, true])) };
}

/** A single condition needs no operator. */
const combine = (operator: '$and' | '$or', conditions: QueryExpression[]): QueryExpression[] =>
  conditions.length > 1 ? [{ [operator]: conditions }] : conditions;

function fieldCondition(key: string, type: string | undefined, value: FilterValue): QueryExpression[] {
  switch (type?.toLowerCase()) {
    case 'bool':
      // Only the word "empty" means that nothing was chosen, so false still produces a condition.
      return value === 'empty' ? [] : [{ [key]: { $eq: value } }];
    case 'selectlist':
    case 'multiselectlist': {
      // Choices within one field are alternatives, unlike the fields themselves, which must all
      // match. A single choice keeps its $or here.
      const choices = filterValues(value).map((choice) => ({ [key]: choice }));
      return choices.length > 0 ? [{ $or: choices }] : [];
    }
    default:
      return [];
  }
}

/** The server's filter for the search text and the values of the filter widgets. */
export function attendeeExpression(
  filterSet: EntityFilterSet,
  textsearch: readonly string[] | undefined,
  template: EntityTemplate | undefined,
): QueryExpression {
  const conditions = Object.entries(filterSet).flatMap(([key, value]) => {
    if (key !== 'searchtext') {
      return fieldCondition(key, template?.fields.find((field) => field.key === key)?.type, value);
    }
    // The search text must match in at least one of the configured fields. Each condition is
    // converted on its own, so that they can be joined with $or.
    const wanted = searchConditions(textsearch ?? [], String(value ?? ''));
    return combine(
      '$or',
      wanted.map((condition) => convertFromOldFormat([condition])),
    );
  });
  // After combining there is at most one element: two conditions become one $and, a single one
  // stays as it is, and none gives the empty filter.
  return combine('$and', conditions)[0] ?? {};
}

/** What the exhibitor is told about its invitations and slots. */
export function statusLine(
  { available, freeTimeslots }: ExhibitorBusinessMeetingStatus,
  booksOwnSlots: boolean,
): { textKey: string; hasError: boolean } {
  const line = (name: string, hasError = true) => ({
    textKey: `partnerwrk.businessmeetings.grid.attendees.status.${name}`,
    hasError,
  });
  // Written as a negation so that a missing number counts as none left. With 0 invitations and 3
  // free slots the quota is reported, because slots are of no use without an invitation.
  if (!(available > 0)) return line('quotaexceeded');
  if (freeTimeslots > 0) return line('available', false);
  return line(booksOwnSlots ? 'bookingnoavailabletimeslot' : 'noavailabletimeslot');
}
