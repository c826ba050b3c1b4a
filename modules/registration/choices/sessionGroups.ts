import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import type { Session } from '#app/types/records.ts';
import type { RegistrationData, SessionGroup } from '../registrationTypes.ts';

export interface OfferedGroup extends SessionGroup {
  sessions: Session[];
}

const isFull = ({ quota, registered = 0 }: Session) => Boolean(quota && registered >= quota);

/** The groups whose condition holds, each with its sessions that have a seat left. */
export function offeredGroups(
  groups: readonly SessionGroup[] | undefined,
  data: RegistrationData,
  sessions: readonly Session[],
): OfferedGroup[] {
  const open = sessions.filter((session) => !isFull(session));
  return (groups ?? [])
    .filter(({ showIf }) => getPredicate(showIf)(data))
    .map((group) => ({ ...group, sessions: group.filter ? open.filter(getPredicate(group.filter)) : [] }));
}

const countChosen = ({ sessions }: OfferedGroup, chosenIds: readonly string[]) =>
  sessions.filter(({ id }) => chosenIds.includes(id)).length;

export const canSelect = (group: OfferedGroup, chosenIds: readonly string[]): boolean =>
  !group.maxSelected || countChosen(group, chosenIds) < group.maxSelected;

/** A minimum never asks for more sessions than are left, which would block the registration for good. */
export const mustSelect = (group: OfferedGroup, chosenIds: readonly string[]): boolean =>
  countChosen(group, chosenIds) < Math.min(group.minSelected ?? 0, group.sessions.length);
