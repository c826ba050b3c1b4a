/*
 * Turns each open section into a route below the page's path, drawn in a frame of its own. Switch
 * renders the first route that matches, so their order matters. The section receives its own
 * route's match in place of the page's.
 */
import { Route, Switch } from '#app/components/router.tsx';
import { mySpaceGates } from '../mySpaceGates.ts';
import type { MySpaceSectionProps } from '../mySpaceTypes.ts';
import { MySpaceSectionFrame } from './MySpaceSectionFrame.tsx';
import { getOpenSections } from './sections.ts';

/**
 * Reversing alters only the new array that getOpenSections returns, so the shared list keeps the
 * menu's order.
 */
export function MySpaceRoutes(props: MySpaceSectionProps) {
  // The profile comes last, since its path matches every other.
  const routes = getOpenSections(props.template.properties, mySpaceGates(props)).reverse();
  return (
    <div className="myspace-routes bloc-content">
      <Switch location={props.location}>
        {routes.map((section) => (
          <Route
            key={section.name}
            path={props.match.path + section.path}
            render={({ match }) => (
              <MySpaceSectionFrame section={section} sectionProps={{ ...props, match }} />
            )}
          />
        ))}
      </Switch>
    </div>
  );
}
