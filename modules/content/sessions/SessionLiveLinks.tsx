/*
 * Shows the links into a session's live pages. It gathers the live status, the user's identity and
 * the agenda, reduces them to three flags and leaves the choice of links to getLiveLinks. The
 * names that come back, in that order, select the text and path from the table below.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { isAdmitted } from '#app/core/event/protectedEvent.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { Session } from '#app/types/records.ts';
import { useIsRegistered } from '../shared/registrations.ts';
import { refersTo } from '../shared/relations.ts';
import { useLiveStatus } from '../shared/useLiveStatus.ts';
import { getLiveLinks } from './liveLinks.ts';

const links = {
  join: { textKey: 'session.joinlive', path: (id: string) => `livesession/${id}` },
  manage: { textKey: 'session.managelive', path: (id: string) => `livesessionboard/${id}` },
  wall: { textKey: 'session.openlivewall', path: (id: string) => `livesessionwall/${id}?_chromeless=1` },
};

export function SessionLiveLinks({ session, liveSessionId }: { session: Session; liveSessionId: string }) {
  const urlservice = useInjected('urlservice');
  const live = useLiveStatus(liveSessionId);
  const userId = useAppSelector(({ user }) => user.currentUser?.detail.id);
  const mayAttend = useAppSelector(({ user }) => isAdmitted(user.currentUser?.detail));
  const isInAgenda = useIsRegistered(session.id);
  // Nothing is shown until a live status is there. The hooks stay above this return so that their
  // order never changes.
  if (!live) return null;
  const isSignedIn = Boolean(userId);
  // A session for all attendees counts as registered without being in the agenda, but only for an
  // admitted user.
  const isRegistered = isInAgenda || (mayAttend && Boolean(session.isForAllAttendees));
  // The sign-in check comes first, so speakers are never compared with a missing user id.
  const isSpeaker = isSignedIn && refersTo(session.speakers, userId);
  return getLiveLinks(live, { isSignedIn, isSpeaker, isRegistered }).map((name) => (
    <RouterLink
      key={name}
      className={classNames(
        name === 'join' ? 'btn' : 'lightbtn',
        isSpeaker && name !== 'manage' && 'besidesboard',
      )}
      data-action={name}
      role="button"
      // It has no header to come back from.
      target={name === 'wall' ? '_blank' : undefined}
      to={urlservice.pageUrl(links[name].path(liveSessionId))}
    >
      <AppTextLabel i18n={links[name].textKey} />
    </RouterLink>
  ));
}
