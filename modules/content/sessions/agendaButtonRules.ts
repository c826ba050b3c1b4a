import { sameId } from '#app/helpers/records/ids.ts';
import type { Session } from '#app/types/records.ts';
import { sortableTime } from '../shared/sortableTime.ts';

/** The state of the agenda button. The detail page and the list item follow different rules. */

/** On the detail page a quota of 0 counts as a quota. */
const hasQuota = ({ quota }: Session) => quota != null;

const hasNoPlaceLeft = ({ placesAvailable }: Session) => placesAvailable != null && placesAvailable < 1;

function overlap(a: Session, b: Session): boolean {
  const first = a.timeslots?.[0];
  const second = b.timeslots?.[0];
  if (!first?.startDate || !first.endDate || !second?.startDate || !second.endDate) return false;
  return (
    sortableTime(first.startDate) < sortableTime(second.endDate) &&
    sortableTime(second.startDate) < sortableTime(first.endDate)
  );
}

export interface DetailButtonInputs {
  session: Session;
  /** The sessions in the user's agenda. */
  agenda: readonly Session[];
  isEventOver: boolean;
  isBusy: boolean;
  /** Why the server refused the last registration. */
  refusal: 'full' | 'occupied' | undefined;
}

export type DetailButton = 'loading' | 'remove' | 'full' | 'occupied' | 'add';

export function getDetailButton(inputs: DetailButtonInputs): DetailButton | undefined {
  const { session, agenda, isEventOver, isBusy, refusal } = inputs;
  if (session.isForAllAttendees) return undefined;
  if (isBusy) return 'loading';
  if (!isEventOver && agenda.some(({ id }) => sameId(id, session.id))) return 'remove';
  if (refusal === 'full' || (hasQuota(session) && hasNoPlaceLeft(session))) return 'full';
  // Only sessions with a quota block each other.
  const isBlocked = hasQuota(session) && agenda.some((other) => hasQuota(other) && overlap(session, other));
  if (refusal === 'occupied' || isBlocked) return 'occupied';
  return isEventOver ? undefined : 'add';
}

export interface ItemButton {
  label: 'forallattendees' | 'full' | 'remove' | 'add';
  isChecked: boolean;
  /** The button is disabled without one. */
  action?: 'register' | 'unregister';
}

export function getItemButton(session: Session, isRegistered: boolean): ItemButton {
  const isFull = Boolean(session.quota) && hasNoPlaceLeft(session);
  if (session.isForAllAttendees) return { label: isFull ? 'full' : 'forallattendees', isChecked: true };
  if (isRegistered) return { label: 'remove', isChecked: true, action: 'unregister' };
  return isFull
    ? { label: 'full', isChecked: false }
    : { label: 'add', isChecked: false, action: 'register' };
}
