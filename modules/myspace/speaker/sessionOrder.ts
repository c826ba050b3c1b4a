import dayjs from 'dayjs';
import type { OwnSession } from '#modules/partnerworkspace/shared/InlineSessionItem.tsx';

function startMinute({ timeslots }: OwnSession): number {
  const start = timeslots?.[0]?.startDate;
  return start ? dayjs(start).startOf('minute').valueOf() : Number.MAX_SAFE_INTEGER;
}

/** Earliest first; sessions without a time slot come last. */
export const inStartOrder = (sessions: OwnSession[]) =>
  sessions.toSorted((a, b) => startMinute(a) - startMinute(b));
