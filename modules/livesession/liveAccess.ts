import { isAdmitted } from '#app/core/event/protectedEvent.ts';
import type { LiveSessionStatus } from '#app/data/endpoints/eventFrontApi.ts';
import { idKey } from '#app/helpers/records/ids.ts';
import type { EventState, UserState } from '#app/types/state.ts';
import { getRegisteredSessionIds } from '#modules/content/shared/registrations.ts';
import { refersTo } from '#modules/content/shared/relations.ts';
import type { LiveSession } from './shared/liveRecords.ts';

/** How the user relates to a live's session. */
export interface LiveViewer {
  isSignedIn: boolean;
  isSpeaker: boolean;
  isRegistered: boolean;
  /** The session is in the local data. */
  knowsSession: boolean;
}

export function viewerOf(
  sessionId: string | null | undefined,
  event: EventState,
  { currentUser }: UserState,
): LiveViewer {
  const session = sessionId ? event.data?.sessions.findOne({ id: sessionId }) : undefined;
  return {
    isSignedIn: Boolean(currentUser),
    isSpeaker: Boolean(currentUser && refersTo(session?.speakers, currentUser.detail.id)),
    // Nobody can register for a session that is for all.
    isRegistered: Boolean(
      currentUser &&
        sessionId &&
        ((session?.isForAllAttendees && isAdmitted(currentUser.detail)) ||
          getRegisteredSessionIds(currentUser).has(idKey(sessionId))),
    ),
    knowsSession: Boolean(session),
  };
}

/** The key of the text that tells why the user may not take part, if so. */
export function checkUserState(live: Omit<LiveSession, 'id'>, viewer: LiveViewer): string | undefined {
  if (!live.allowAnonymous && !viewer.isSignedIn) return 'livesession.pleaselogin';
  const isAdmitted = !live.sessionId || !live.onlyForRegistered || viewer.isSpeaker || viewer.isRegistered;
  return isAdmitted ? undefined : 'livesession.pleaseregister';
}

export function showsTeaser(live: LiveSessionStatus | null | undefined, viewer: LiveViewer): boolean {
  if (!live || live.status === 'Draft') return false;
  if (viewer.isSpeaker) return true;
  if (!live.isActive || (!live.allowAnonymous && !viewer.isSignedIn)) return false;
  return !live.onlyForRegistered || !viewer.knowsSession || viewer.isRegistered;
}
