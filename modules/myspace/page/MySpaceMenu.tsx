/*
 * Renders a link for each section open to the user, with its icon, its label and, where the
 * section names a counter, that counter as a badge. Links are built on the matched url, whereas
 * the current section is found with the path pattern.
 */
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { matchPath } from '#app/components/router.tsx';
import { mySpaceGates } from '../mySpaceGates.ts';
import type { MySpaceSectionProps } from '../mySpaceTypes.ts';
import { Sticky } from '../sticky/Sticky.tsx';
import { MySpaceLink } from '../tabs/MySpaceLink.tsx';
import { getOpenSections } from './sections.ts';

export function MySpaceMenu(props: MySpaceSectionProps) {
  const { template, location, match, editable } = props;
  const gates = mySpaceGates(props);
  const open = getOpenSections(template.properties, gates);
  // Someone who is not registered sees the profile alone, even if other sections are open.
  const entries = open.filter(({ name }) => name === 'profile' || gates.isRegistered);
  // The profile's empty path matches every address below the page, so the last match is taken. At
  // /agenda both the profile and the agenda match, and the agenda is marked.
  const current = open.findLast(({ path }) => matchPath(location.pathname, { path: match.path + path }));
  return (
    <Sticky relative scrollStamp={location.pathname}>
      {({ style }) => (
        <div className="myspace-menu bloc-lightbg" style={style}>
          <div className="myspace-menu-items">
            {entries.map((section) => (
              <MySpaceLink
                key={section.name}
                to={match.url + section.path}
                isActive={section === current}
                activeClassName="active bloc-accent bloc-defaultbg"
                badge={section.badge && props[section.badge]}
              >
                <i className={`icon ${section.icon}`} />
                <AppLabel className="label" i18n={`networking.menu.${section.name}`} editable={editable} />
              </MySpaceLink>
            ))}
          </div>
        </div>
      )}
    </Sticky>
  );
}
