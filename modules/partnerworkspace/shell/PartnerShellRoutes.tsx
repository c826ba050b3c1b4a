/*
 * Maps the paths below the workspace's address to page classes and renders the page for the
 * current location. The table is built once, when the module loads, so a page class stays the same
 * between renders; a class made during a render would be a new type to React, which would remount
 * the page and lose its state.
 */
import { PageTransition } from '#app/components/motion/cssTransitions.tsx';
import { Route } from '#app/components/router.tsx';
import { AnimatedSwitch } from '#app/pages/page/AnimatedSwitch.tsx';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import { notFound } from '#app/shell/routes/eventRoutes.tsx';
import { type PartnerPageProps, partnerPageClass } from './partnerPageClass.tsx';

/**
 * `path` is relative to the workspace: '/tasks' is matched as '/demo/partner-workspace/x1/tasks'.
 * Without `exact`, deeper paths match too.
 */
const page = (path: string, tinyUrl: string, exact = true) => ({
  path,
  exact,
  Page: partnerPageClass('page', tinyUrl),
});

const routes = [
  page('', 'partnerhome'),
  page('/profile', 'partnerprofile'),
  page('/contacts', 'partnercontacts'),
  page('/tasks', 'partnertasks'),
  page('/scans', 'partnerscans'),
  page('/sessions', 'partnersessions'),
  page('/discountcodes', 'partnerdiscountcodes'),
  page('/docs', 'partnerdocs'),
  page('/invitations', 'partnerinvitations'),
  page('/meetings', 'partnermeetings'),
  page('/partnerbusinessmeetings', 'partnerbusinessmeetings', false),
  {
    path: '/content/:contentpagetemplate',
    exact: true,
    Page: partnerPageClass(
      'contentpage',
      ({ match }: PageRouteProps) => match.params.contentpagetemplate ?? '',
    ),
  },
];

/**
 * The route's props are spread last, so a page gets its own `match`, with parameters such as
 * `contentpagetemplate`, and not the shell's.
 */
export function PartnerShellRoutes(props: PartnerPageProps) {
  return (
    <AnimatedSwitch
      className="partnerpages app-pages"
      location={props.location}
      transitionComponent={PageTransition}
    >
      {routes.map(({ path, exact, Page }) => (
        <Route
          key={path}
          path={props.match.path + path}
          exact={exact}
          render={(route) => <Page {...props} {...route} />}
        />
      ))}
      <Route key="notfound" render={notFound.render} />
    </AnimatedSwitch>
  );
}
