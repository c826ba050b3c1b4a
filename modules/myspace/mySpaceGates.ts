/*
 * Derives three flags from the event's configuration and the current user, keeping nothing between
 * calls. Without event details the configuration counts as empty and `hasFavorites` is false;
 * without a user `isRegistered` is false.
 */
import { checkIfNetworkingAllowed } from '#app/data/checkIfNetworkingAllowed.ts';
import type { PageInputs } from '#app/types/pages.ts';

export interface MySpaceGates {
  isRegistered: boolean;
  /** The event offers networking to this user, who has opted in. */
  hasNetworking: boolean;
  hasFavorites: boolean;
}

export function mySpaceGates({ event, user }: Pick<PageInputs, 'event' | 'user'>): MySpaceGates {
  const person = user.currentUser?.detail;
  const { networking, companion } = event.detail?.configuration ?? {};
  return {
    isRegistered: Boolean(person?.isRegistered),
    hasNetworking: checkIfNetworkingAllowed(networking, person),
    hasFavorites: Boolean(companion?.useFavorites),
  };
}
