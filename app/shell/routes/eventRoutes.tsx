/*
 * Builds the route table of an event from one module-level list of entries with relative paths.
 * The small factories at the top make those entries: template pages get their component at once,
 * feature pages load theirs through a module loader when rendered. computeEventRoutes then copies
 * the list under the base path and under each language prefix, and ends with a redirect for the
 * event's name and the not-found entry. The copies share the render functions of the original
 * entries, so a page is the same component under every prefix.
 */
import type { Path } from 'history';
import { type ComponentType, createElement, useLayoutEffect } from 'react';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { useRouter } from '#app/components/router.tsx';
import {
  liveSessionBoardModule,
  liveSessionModule,
  liveSessionWallModule,
  meModule,
  partnerscanModule,
  partnerworkspaceModule,
  unregisterModule,
  unsuscribeNotificationsModule,
} from '#app/pages/loading/moduleLoader.ts';
import { AsyncPage } from '#app/pages/page/AsyncPage.tsx';
import { PageMessage } from '#app/pages/page/DynamicPage.tsx';
import { getPageClass, type PageClassOptions, type PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import type { FeatureExports } from '#app/types/pages.ts';
import type { EventDetail } from '#app/types/records.ts';
import { PersonDetailPage } from '../person/PersonDetailPage.tsx';
import type { RouteEntry } from './AppPages.tsx';

/** The route table of an event. */

const parameter = (name: string) => (props: PageRouteProps) => props.match.params[name] ?? '';

/** Record ids are lower case, but links may use any case. */
const idFrom = (name: string) => (props: PageRouteProps) => parameter(name)(props).toLowerCase();

/**
 * The template is either a fixed name or a function that reads it from the route's props, as the
 * content and registration pages do with a URL parameter.
 */
function page(
  path: string,
  template: string | ((props: PageRouteProps) => string),
  className: string,
  options?: PageClassOptions,
): RouteEntry {
  // Created once per entry and outside render. A class made inside render would be a new component
  // type each time, so React would unmount the page and lose its state.
  const component = getPageClass(template, className, options);
  return { path, exact: true, render: (props) => createElement(component, props) };
}

/**
 * The parameter name serves twice, in the path and in the id lookup, so the two cannot drift
 * apart. With '/session' and 'sessionid' the path is '/session/:sessionid', and a link to
 * '/session/AB12' looks up the entity 'ab12'.
 */
const detailPage = (path: string, template: string, className: string, entitykind: string, id: string) =>
  page(`${path}/:${id}`, template, className, { entitykind, entityid: idFrom(id), requireEntity: true });

/**
 * The loader is passed as a function and called only when AsyncPage asks for the component, so
 * building the table loads no feature module. Pass false for `exact` when the feature has paths of
 * its own below this one, as '/me' does.
 */
const featurePage = (
  path: string,
  load: () => Promise<FeatureExports>,
  exportName: string,
  exact = true,
): RouteEntry => ({
  path,
  exact,
  // A failed load goes to reject. The cast hides the export name from the compiler, so renaming an
  // export in a feature module means changing the string in the table too.
  render: (props) => (
    <AsyncPage
      componentProps={props}
      getComponent={(resolve, reject) => {
        // Module exports are untyped; this one is a page component by convention.
        load().then((exports) => resolve(exports[exportName] as ComponentType<PageRouteProps>), reject);
      }}
    />
  ),
});

/**
 * Several spellings of the path lead to the same page, some with a workspace id and some without.
 */
const scans = (path: string) => featurePage(path, partnerscanModule, 'PartnerScanPage');

/**
 * Paths are relative to the event and begin with a slash. They also become the page keys in
 * computeEventRoutes, so two entries should not share one. '/partner-workspace' is exact and
 * therefore leaves the longer paths to the last entry, which is not exact.
 */
const entries: RouteEntry[] = [
  page('/', 'home', 'homepage'),
  page('/content/:contentpagetemplate', parameter('contentpagetemplate'), 'eventcontentpage', {
    contenttype: 'contentpage',
  }),
  page('/eventagenda', 'eventagenda', 'eventagendapage pagefullsize', { entitykind: 'Session' }),
  page('/registration/:registrationtemplate', parameter('registrationtemplate'), 'registrationpage', {
    entitykind: 'Person',
    contenttype: 'registration',
  }),
  page('/search', 'globalsearch', 'globalsearchpage'),
  page('/sessions', 'allsessions', 'allsessionspage', { entitykind: 'Session' }),
  detailPage('/session', 'sessiondetail', 'sessiondetailpage', 'Session', 'sessionid'),
  detailPage('/eventtheme', 'eventthemedetail', 'eventthemedetailpage', 'EventTheme', 'eventthemeid'),
  page('/speakers', 'allspeakers', 'allspeakerspage', { entitykind: 'Speaker' }),
  { path: '/attendee/:personid', exact: true, render: (props) => <PersonDetailPage {...props} /> },
  page('/exhibitors', 'allexhibitors', 'allexhibitorspage', { entitykind: 'Exhibitor' }),
  detailPage('/exhibitor', 'exhibitordetail', 'exhibitordetailpage', 'Exhibitor', 'exhibitorid'),
  page('/partners', 'allexhibitors', 'allexhibitorspage', { entitykind: 'Exhibitor' }),
  detailPage('/partners', 'exhibitordetail', 'exhibitordetailpage', 'Exhibitor', 'exhibitorid'),
  page('/partner-workspace', 'partner-workspace', 'partnerworkspacepage', { entitykind: 'Exhibitor' }),
  page('/attendees', 'allattendees', 'allattendeespage', { entitykind: 'Person', allowedOnly: true }),
  page('/contacts', 'contacts', 'contactspage', { allowedOnly: true }),
  page('/chat', 'discussionthread', 'discussionthreadpage', { allowedOnly: true }),
  page('/myprofile', 'userprofile', 'userprofilepage', { entitykind: 'Person', allowedOnly: true }),
  page('/myagenda', 'agenda', 'agendapage', { entitykind: 'Session' }),
  page('/eventmessages', 'alleventmessages', 'alleventmessagespage', { entitykind: 'EventMessage' }),
  page('/messageswall', 'eventmessageswall', 'eventmessageswallpage', { entitykind: 'EventMessage' }),
  featurePage('/me', meModule, 'MePage', false),
  // The links of e-mails, which need no sign-in.
  { ...featurePage('/unregister', unregisterModule, 'UnregisterPage'), isPublic: true },
  {
    ...featurePage('/unsuscribenotifications', unsuscribeNotificationsModule, 'UnsuscribeNotificationsPage'),
    isPublic: true,
  },
  featurePage('/livesession/:livesessionid', liveSessionModule, 'LiveSessionPage'),
  featurePage('/livesessionwall/:livesessionid', liveSessionWallModule, 'LiveSessionWall'),
  featurePage('/livesessionboard/:livesessionid', liveSessionBoardModule, 'LiveSessionBoardPage'),
  scans('/scans'),
  scans('/scans/:exhibitorworkspaceid'),
  scans('/partnerscan'),
  scans('/partnerscans'),
  scans('/partnerscans/:exhibitorworkspaceid'),
  featurePage('/partner-workspace/:exhibitorworkspaceid', partnerworkspaceModule, 'indexRoute', false),
];

/**
 * Has no path, so it names no URL of its own and has to come after the entries that do.
 */
export const notFound: RouteEntry = {
  render: () => (
    <div className="app-page">
      <PageMessage className="pagenotfound">
        <AppLabel i18n="page.notfound" component="div" className="message" />
      </PageMessage>
    </div>
  ),
};

/**
 * Replaces the history entry instead of pushing one; otherwise the back button would return to the
 * old URL, which would redirect again. The layout effect runs before the browser paints.
 */
function Redirect({ to }: { to: Partial<Path> }) {
  const { history } = useRouter();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each page redirects once
  useLayoutEffect(() => history.replace(to), []);
  return null;
}

/** In a build for one event, shared links and printed QR codes still begin with the event's name. */
const withoutEventName = (name: string): RouteEntry => ({
  path: `/${name.replace(/\W/gu, '\\$&')}`,
  isPublic: true,
  // Drops the first segment and the slashes after it, and keeps the query and the fragment:
  // '/expo/session/12?tab=1' becomes '/session/12?tab=1', and '/expo' alone becomes '/'. The route
  // is not exact, so that it covers the longer links as well.
  render: ({ location: { pathname, search, hash } }) => (
    <Redirect to={{ pathname: pathname.replace(/^\/[^/]+\/*/, '/'), search, hash }} />
  ),
});

/**
 * Returns the event's routes under `basePath`. With several languages, each is repeated under every language
 * prefix.
 */
export function computeEventRoutes(basePath: string, event: EventDetail | null | undefined): RouteEntry[] {
  // An empty base keeps the joined paths from starting with two slashes: '' + '/sessions', not '/'
  // + '/sessions'.
  const base = basePath === '/' ? '' : basePath;
  // The home entry takes the prefix itself, without a trailing slash: '/expo' gives '/expo', and
  // an empty prefix gives '/'. Entries are copied because the module's list is shared by every
  // call.
  const below = (prefix: string, lngcode?: string) =>
    entries.map((entry) => ({
      ...entry,
      path: entry.path === '/' ? prefix || '/' : prefix + entry.path,
      // A change of language keeps the page, and with it whatever the user has typed.
      pageKey: entry.path,
      ...(lngcode && { lngcode }),
    }));
  // An event that is not loaded yet counts as having no languages, which leaves just the
  // unprefixed routes.
  const languages = event?.configuration?.global?.supportedLanguages ?? [];
  // With base '/expo' and the languages en and fr, the sessions page gets '/expo/sessions',
  // '/expo/en/sessions' and '/expo/fr/sessions'. The redirect exists only at an empty base, where
  // the event's name is not already part of the matched path.
  return [
    ...below(base),
    ...(languages.length > 1 ? languages.flatMap((code) => below(`${base}/${code}`, code)) : []),
    ...(!base && event?.tinyUrl ? [withoutEventName(event.tinyUrl)] : []),
    notFound,
  ];
}
