/*
 * Renders the menu links to the signed-in user's own pages. A link needs two things at once: the
 * event's "me" page enables the section of that name, and the person's registration and the
 * event's configuration permit it. The sections are read first, and without them or without a user
 * nothing renders.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { checkIfNetworkingAllowed } from '#app/data/checkIfNetworkingAllowed.ts';
import { getEventPage } from '#app/data/storage/templateGetters.ts';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import type { EventState } from '#app/types/state.ts';
import type { AppMenuProps } from './menuTypes.ts';

type Sections = Record<string, { enabled?: boolean } | undefined>;

/** Returns the sections configured on the "me" page, or undefined if the event has no such page. */
function getSections({ data }: EventState): Sections | undefined {
  const page = getEventPage(data, 'me');
  if (!page) return undefined;
  const contents = page.config.blocs?.flatMap((bloc) => bloc?.content ?? []) ?? [];
  // The last "myspace" content wins when the page has several. A page without one gives an empty
  // object rather than undefined, so the container still renders, with no links in it.
  return (contents.findLast((content) => content?.type === 'myspace')?.properties ?? {}) as Sections;
}

/** Links to the user's personal pages. */
export function AppMenuUserProfile({ event, user, onHide }: AppMenuProps) {
  const sections = getSections(event);
  const person = user.currentUser?.detail;
  if (!sections || !person) return null;
  const { networking, companion } = event.detail?.configuration ?? {};
  const isRegistered = Boolean(person.isRegistered);
  const hasNetworking = isRegistered && checkIfNetworkingAllowed(networking, person);
  // Favorites open the agenda without networking. A registered person with networking denied and
  // useFavorites set can get the profile and agenda links, while an unregistered one can get the
  // profile link alone.
  const hasAgenda = hasNetworking || (isRegistered && Boolean(companion?.useFavorites));
  // Each name is both the key looked up in the sections and the end of the translation key, so
  // changing one changes both lookups.
  const links = [
    { name: 'profile', target: 'me', icon: 'user', isAllowed: true },
    { name: 'networking', target: 'me/networking', icon: 'networking', isAllowed: hasNetworking },
    { name: 'messages', target: 'me/messages', icon: 'chat', isAllowed: hasNetworking },
    { name: 'agenda', target: 'me/agenda', icon: 'calendar', isAllowed: hasAgenda },
  ];
  return (
    <div className="appmenu-user-profile">
      {links
        .filter(({ name, isAllowed }) => isAllowed && sections[name]?.enabled)
        .map(({ name, target, icon }) => (
          <AppLink key={name} className="iconlink headline" link={{ target }} onClick={onHide}>
            <i className={`icon velmar-${icon}`} />
            <AppTextLabel i18n={`networking.menu.${name}`} className="label" />
          </AppLink>
        ))}
    </div>
  );
}
