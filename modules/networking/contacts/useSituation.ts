/*
 * Gathers what the action rules need: the event's networking settings, the user, the person and
 * the relation between them.
 */
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { Person } from '#app/types/records.ts';
import { getRelation } from '../shared/networkingHelpers.ts';
import type { Situation } from './personActionRules.ts';

/** Follows the user's data. Undefined for a visitor. */
export function useSituation(person: Person): Situation | undefined {
  const networking = useAppSelector(({ event }) => event.detail?.configuration?.networking);
  const user = useAppSelector(({ user }) => user.currentUser?.detail);
  const relation = useUserData((data) => getRelation(data, person.id), [person.id]);
  // A missing networking configuration still gives a situation, and the rules have to deal with
  // it. A missing user or relation does not.
  return user && relation && { networking, user, person, relation };
}
