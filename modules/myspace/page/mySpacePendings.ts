/*
 * Derives the numbers on the menu's badges from the user's data: invitations, recommendations,
 * unread threads and received meeting requests. The networking and agenda totals include meetings
 * only as far as the settings list them there.
 */
import type { UserState } from '#app/types/state.ts';
import {
  getRecommandations,
  nbRecosToShow,
  receivedRequests,
} from '#modules/networking/shared/networkingHelpers.ts';
import type { MySpacePendings, MySpaceProperties } from '../mySpaceTypes.ts';
import { groupMeetings } from '../networking/meetings/meetingRules.ts';

const maxBadge = 99;

/** How many times the agenda section lists the meetings. */
function countMeetingLists(agenda: MySpaceProperties['agenda']): number {
  // A disabled agenda lists none, and one without tabs lists them once. Otherwise each meetings
  // module counts, so two tabs with one apiece give 2.
  if (!agenda?.enabled) return 0;
  if (!agenda.tabs?.length) return 1;
  const modules = agenda.tabs.flatMap((tab) => tab.modules ?? []);
  return modules.filter(({ type }) => type === 'networking.meetings').length;
}

/** All counters are 0 for a user who has not opted in to networking. */
export function getMySpacePendings(
  { currentUser }: Pick<UserState, 'currentUser'>,
  { networking, agenda }: MySpaceProperties = {},
): MySpacePendings {
  // Without consent the user becomes null here, and each count below then falls back to 0.
  const user = currentUser?.detail?.allowNetworking ? currentUser : null;
  const data = user?.data;
  const invitations = data && receivedRequests(data, 'Requested');
  const unread = data?.discussionThreads.data.filter(({ hasUnread }) => hasUnread);
  const pendingMeetings = user
    ? groupMeetings(user.data.meetings.data, 'Requested', user.detail.id).received.length
    : 0;
  const pendingInvitations = Math.min(invitations?.length ?? 0, maxBadge);
  const pendingRecommandations = Math.min(
    getRecommandations({ currentUser: user })?.length ?? 0,
    nbRecosToShow,
  );
  // The sum of capped parts can still exceed the limit, as 99 and 20 make 119, so it is capped
  // again on return.
  const inNetworking =
    pendingInvitations + pendingRecommandations + (networking?.showMeetings ? pendingMeetings : 0);
  return {
    pendingMeetings,
    pendingInvitations,
    pendingRecommandations,
    pendingMessages: Math.min(unread?.length ?? 0, maxBadge),
    pendingNetworking: Math.min(inNetworking, maxBadge),
    pendingAgendas: pendingMeetings * countMeetingLists(agenda),
  };
}
