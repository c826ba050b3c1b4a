import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { includesId } from '#app/helpers/records/ids.ts';
import type { Session } from '#app/types/records.ts';
import type { RegistrationData, SessionGroup } from '../registrationTypes.ts';

export interface OfferedGroup extends SessionGroup {
  sessions: Session[];
}

const isFull = ({ quota, registered = 0 }: Session) => Boolean(quota && registered >= quota);

const belongsTo = (session: Session, groups: readonly SessionGroup[] = []) =>
  groups.some(({ filter }) => filter && getPredicate(filter)(session));

/** The groups whose condition holds, each with its sessions that have a seat left, or the person's own. */
export function offeredGroups(
  groups: readonly SessionGroup[] | undefined,
  data: RegistrationData,
  sessions: readonly Session[],
): OfferedGroup[] {
  const seats = data.saved?.sessionsToRegister ?? [];
  const open = sessions.filter((session) => !isFull(session) || includesId(seats, session.id));
  return (groups ?? [])
    .filter(({ showIf }) => getPredicate(showIf)(data))
    .map((group) => ({ ...group, sessions: group.filter ? open.filter(getPredicate(group.filter)) : [] }));
}

/** The chosen sessions that the groups know but no longer offer; `full` are those whose group still shows. */
export function withdrawnChoices(
  groups: readonly SessionGroup[] | undefined,
  offered: readonly OfferedGroup[],
  chosenIds: readonly string[],
  sessions: readonly Session[],
) {
  const withdrawn = sessions.filter(
    (session) =>
      includesId(chosenIds, session.id) &&
      belongsTo(session, groups) &&
      !offered.some((group) => group.sessions.includes(session)),
  );
  return {
    withdrawnIds: withdrawn.map(({ id }) => id),
    full: withdrawn.filter((session) => belongsTo(session, offered)),
  };
}

const countChosen = ({ sessions }: OfferedGroup, chosenIds: readonly string[]) =>
  sessions.filter(({ id }) => includesId(chosenIds, id)).length;

export const canSelect = (group: OfferedGroup, chosenIds: readonly string[]): boolean =>
  !group.maxSelected || countChosen(group, chosenIds) < group.maxSelected;

/** A minimum never asks for more sessions than are left, which would block the registration for good. */
export const mustSelect = (group: OfferedGroup, chosenIds: readonly string[]): boolean =>
  countChosen(group, chosenIds) < Math.min(group.minSelected ?? 0, group.sessions.length);
