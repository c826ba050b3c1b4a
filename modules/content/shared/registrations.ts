import { idKey } from '#app/helpers/records/ids.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { CurrentUser } from '#app/types/state.ts';

const none: ReadonlySet<string> = new Set();

// `CurrentUser` is replaced whenever the user's data changes, so it is a safe cache key.
const idsByUser = new WeakMap<CurrentUser, ReadonlySet<string>>();

/** The ids of the sessions in the user's agenda. Computed once per change, so that every list item can call it. */
export function getRegisteredSessionIds(user: CurrentUser | null | undefined): ReadonlySet<string> {
  if (!user) return none;
  let ids = idsByUser.get(user);
  if (!ids) {
    const active = user.data.registeredSessions.data.filter(({ status }) => status === 'Active');
    ids = new Set(active.map(({ sessionId }) => idKey(sessionId)));
    idsByUser.set(user, ids);
  }
  return ids;
}

/** Re-renders only when this session enters or leaves the user's agenda. */
export const useIsRegistered = (sessionId: string): boolean =>
  useAppSelector(({ user }) => getRegisteredSessionIds(user.currentUser).has(idKey(sessionId)));
