/*
 * Draws one card per meeting in the given order, keyed by id, and hands every other prop unchanged
 * to all cards.
 */
import type { Meeting } from '#app/types/records.ts';
import { type MeetingCardProps, MeetingsListGridItem } from './MeetingsListGridItem.tsx';

export function MeetingsListGrid({
  meetings,
  ...card
}: { meetings: readonly Meeting[] } & Omit<MeetingCardProps, 'meeting'>) {
  return (
    <div className="meetingsgrid">
      {meetings.map((meeting) => (
        <MeetingsListGridItem key={meeting.id} meeting={meeting} {...card} />
      ))}
    </div>
  );
}
