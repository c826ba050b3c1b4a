import { type DependencyList, useMemo } from 'react';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { EventRepository, UserRepository } from '#app/types/database.ts';

/**
 * The local databases change in place; the `stamp` of their slice signals it. These hooks run a query again when the
 * stamp or a dependency changes. Records and `collection.data` keep their identity across changes: return a new array
 * or object if the result feeds a memo.
 */

function useQuery<Database, T>(
  database: Database | null | undefined,
  stamp: Date | undefined,
  query: (database: Database) => T,
  dependencies: DependencyList,
): T | undefined {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller's dependencies are checked at the call
  return useMemo(() => (database ? query(database) : undefined), [database, stamp, ...dependencies]);
}

/** Queries the event's database. Undefined while no event is open. */
export function useEventData<T>(query: (data: EventRepository) => T, dependencies: DependencyList) {
  const data = useAppSelector(({ event }) => event.data);
  const stamp = useAppSelector(({ event }) => event.stamp);
  return useQuery(data, stamp, query, dependencies);
}

/** Queries the signed-in user's database. Undefined for a visitor. */
export function useUserData<T>(query: (data: UserRepository) => T, dependencies: DependencyList) {
  const data = useAppSelector(({ user }) => user.currentUser?.data);
  const stamp = useAppSelector(({ user }) => user.currentUser?.stamp);
  return useQuery(data, stamp, query, dependencies);
}
