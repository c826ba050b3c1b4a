import '../texts/register.ts';
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { Meeting } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { I18nResource } from '#app/types/texts.ts';
import type { TimeSpan } from '#modules/networking/shared/extendedFields.ts';
import { scheduleOf } from './list/meetingListRules.ts';
import { statusText } from './participants.ts';

/** Colleagues and the attendee may have decided about a meeting since a screen has read it. */

const selects = {
  $all: true,
  meetingPersons: { $all: true },
  timeslots: { $all: true, room: { name: true } },
};

/** Reads a meeting again; undefined if it no longer exists. */
export async function findMeeting(
  rm: RequestManagers,
  exhibitorId: string,
  id: string,
): Promise<Meeting | undefined> {
  const query = { filters: { id: { $eq: id } }, selects };
  const { data } = await partnerFrontApi.getExhibitorMeetings(rm, exhibitorId, query);
  return data.find((meeting) => sameId(meeting.id, id));
}

/** Whether somebody has decided otherwise than this user does now. Accepting the same slot twice does no harm. */
export function isDecidedOtherwise(
  shown: Meeting,
  latest: Meeting,
  slot: TimeSpan | undefined,
  timeZone: string | undefined,
): boolean {
  if (latest.status === shown.status) return false;
  if (latest.status !== 'Accepted') return true;
  const { startDate = '' } = scheduleOf(latest);
  return slot !== undefined && eventInstant(startDate, timeZone) !== eventInstant(slot.startDate, timeZone);
}

export function decisionText(texts: Pick<I18nResource, 'translate'>, { status }: Meeting): string {
  const name = String(status);
  return texts.translate(
    `partnerwrk.meetings.already.${name.toLowerCase()}`,
    undefined,
    statusText(texts, name),
  );
}
