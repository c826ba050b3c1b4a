import dayjs from 'dayjs';
import { foldText, textSearch } from '#app/helpers/texts/searchText.ts';
import type { Meeting } from '#app/types/records.ts';
import { awaitsExhibitor } from '../participants.ts';

export interface GroupedMeetings {
  meetings: readonly Meeting[];
  /** In the order in which the statuses first occur. */
  meetingsByStatus: ReadonlyMap<string, readonly Meeting[]>;
}

const statusOrder = ['accepted', 'requested', 'declined', 'canceled'];

/** When and where a meeting takes place: in its first slot, or else at its own dates. */
export function scheduleOf({ timeslots, startDate, endDate, location }: Meeting) {
  const [slot] = timeslots ?? [];
  return slot
    ? { startDate: slot.startDate, endDate: slot.endDate, place: slot.room?.name }
    : { startDate, endDate, place: location };
}

/** Meetings without a date come last. */
function startTime(meeting: Meeting): number {
  const { startDate } = scheduleOf(meeting);
  return startDate ? dayjs(startDate).valueOf() : Number.MAX_SAFE_INTEGER;
}

function statusRank({ status }: Meeting): number {
  const rank = statusOrder.indexOf(status?.toLowerCase() ?? '');
  return rank < 0 ? statusOrder.length : rank;
}

const sortedBy = (meetings: readonly Meeting[], rankOf: (meeting: Meeting) => number): Meeting[] =>
  meetings
    .map((meeting) => ({ meeting, rank: rankOf(meeting) }))
    .sort((a, b) => a.rank - b.rank)
    .map(({ meeting }) => meeting);

/** Separates the requests that wait for the exhibitor from the other meetings, which are sorted by start. */
export function splitMeetings(meetings: readonly Meeting[], exhibitorId: string) {
  const others = meetings.filter((meeting) => !awaitsExhibitor(meeting, exhibitorId));
  return {
    meetingsToValidate: meetings.filter((meeting) => awaitsExhibitor(meeting, exhibitorId)),
    meetings: sortedBy(others, startTime),
  };
}

const searchableTexts = ({ title, meetingPersons }: Meeting) => [
  title,
  ...(meetingPersons ?? []).flatMap(({ person }) =>
    person ? [person.firstname, person.lastname, person.jobTitle, person.company] : [],
  ),
];

/** Keeps the meetings that contain at least one of the words, which only blanks part: "Anne-Marie" is one. */
export function searchMeetings(meetings: readonly Meeting[], text: string): readonly Meeting[] {
  const tests = text
    .split(/\s+/)
    .filter(foldText)
    .map((word) => textSearch(word));
  if (tests.length === 0) return meetings;
  return meetings.filter((meeting) => {
    const texts = searchableTexts(meeting);
    return tests.some((isWanted) => isWanted(...texts));
  });
}

/** Expects meetings sorted by start, and keeps that order within each status. */
export function groupByStatus(meetings: readonly Meeting[]): GroupedMeetings {
  const meetingsByStatus = new Map<string, Meeting[]>();
  for (const meeting of meetings) {
    if (!meeting.status) continue;
    const group = meetingsByStatus.get(meeting.status) ?? [];
    group.push(meeting);
    meetingsByStatus.set(meeting.status, group);
  }
  return { meetings: sortedBy(meetings, statusRank), meetingsByStatus };
}
