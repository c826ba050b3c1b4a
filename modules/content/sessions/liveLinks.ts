import type { LiveSessionStatus } from '#app/data/endpoints/eventFrontApi.ts';

export type LiveLink = 'join' | 'manage' | 'wall';

interface Viewer {
  isSignedIn: boolean;
  /** Speaks in the session. */
  isSpeaker: boolean;
  /** Has the session in their agenda. */
  isRegistered: boolean;
}

/** Which pages of a live session the viewer may open. */
export function getLiveLinks(live: LiveSessionStatus, viewer: Viewer): LiveLink[] {
  const join: LiveLink[] = live.isActive ? ['join'] : [];
  if (viewer.isSpeaker) return [...join, 'manage', 'wall'];
  const isAdmitted =
    (viewer.isSignedIn || live.allowAnonymous) && (!live.onlyForRegistered || viewer.isRegistered);
  return live.status === 'Published' && isAdmitted ? join : [];
}
