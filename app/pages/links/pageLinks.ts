import type { PageEntityContext, RouteMatch, RouterValue } from '#app/types/pages.ts';
import type { TemplateLink } from '#app/types/templates.ts';

/** Maps the page names used in templates to paths inside an event. */

type Aliases = Readonly<Record<string, string | undefined>>;

export const pageAliases: Aliases = {
  '/': '',
  home: '',
  rootwebsitehome: '',
  rootwebsiteevents: 'events',
  allsessions: 'sessions',
  allspeakers: 'speakers',
  allexhibitors: 'partners',
  userprofile: 'myprofile',
  discussionthread: 'chat',
  alleventmessages: 'eventmessages',
  agenda: 'myagenda',
  allattendees: 'attendees',
  globalsearch: 'search',
  sessiondetail: 'session',
  exhibitordetail: 'partners',
  persondetail: 'attendee',
  eventthemedetail: 'eventtheme',
};

export const partnerWorkspaceAliases: Aliases = {
  partnerhome: '',
  partnerdocs: 'docs',
  partnercontacts: 'contacts',
  partnerscans: 'scans',
  partnertasks: 'tasks',
  partnerdiscountcodes: 'discountcodes',
  partnersessions: 'sessions',
  partnerprofile: 'profile',
  partnermeetings: 'meetings',
  partnerinvitations: 'invitations',
};

/** The ends of the paths that belong to a page of their own, which menus link to. */
const ownedPaths: [end: RegExp, owner: string][] = [
  [/\/session\/[^/]+$/, '/sessions'],
  [/\/(?:exhibitor|partners)\/[^/]+$/, '/partners'],
  [/\/me\/agenda\/.+$/, '/me/agenda'],
];

/** Returns the path of the list or tab that a page belongs to: "/sessions" for "/session/7". */
export function getOwnerPath(path: string): string | undefined {
  const owned = ownedPaths.find(([end]) => end.test(path));
  return owned && path.replace(...owned);
}

/** Overrides `pageAliases` when `useFrontAliases` is set. */
export const frontPageAliases: Aliases = {
  speakerdetail: 'speakers',
  eventmessageswall: '',
  exhibitordetail: 'partners',
  persondetail: '',
  eventmessagedetail: 'eventmessages',
  sessiondetail: 'sessions',
  eventthemedetail: '',
  agenda: '',
};

export const aliasIn = (aliases: Aliases, name: string) =>
  Object.hasOwn(aliases, name) ? aliases[name] : undefined;

/** Path prefixes for targets of the form "<kind>:<id>". */
const kindPaths: Aliases = {
  survey: 'survey',
  session: 'session',
  speaker: 'attendee',
  exhibitor: 'partners',
  partners: 'partners',
  contentpage: 'content',
};

/** Kinds whose pages are nested under a workspace, with the route parameter that holds its id. */
const workspaces: Record<string, { path: string; parameter: string } | undefined> = {
  partnerwrk: { path: 'partner-workspace', parameter: 'exhibitorworkspaceid' },
  speakerwrk: { path: 'speaker-workspace', parameter: 'speakerworkspaceid' },
};

const withDetail = new Set(['session', 'eventtheme', 'attendee']);

/** Returns a link's path inside the event, or undefined if it doesn't target a page. */
export function getFrontTargetPage(
  link: TemplateLink,
  pageContext?: PageEntityContext | null,
  routeProps?: RouterValue | Pick<RouteMatch, 'params'> | null,
  useFrontAliases = false,
): string | undefined {
  const params = (routeProps && 'route' in routeProps ? routeProps.route.match : routeProps)?.params ?? {};
  const { target, content, registration } = link;
  const named = content ? `content/${content}` : registration ? `registration/${registration}` : undefined;
  if (link.application === 'partnerwrk') {
    const path = target ? (aliasIn(partnerWorkspaceAliases, target) ?? target) : named;
    return path === undefined ? undefined : getWorkspacePath('partnerwrk', path, params);
  }
  if (named) return named;
  if (!target) return undefined;

  const front = useFrontAliases ? aliasIn(frontPageAliases, target) : undefined;
  const alias = front ?? aliasIn(pageAliases, target);
  const page = alias ?? target;
  const detail = link.detail?.[0];
  if (page === 'sessions') return `sessions${themeQuery(pageContext)}`;
  if (page === 'exhibitors' || page === 'partners') {
    return detail && alias ? `partners/${detail}` : `partners${themeQuery(pageContext)}`;
  }
  const ofKind = target.includes(':') ? getPathOfKind(target, params) : undefined;
  return ofKind ?? (alias && detail && withDetail.has(alias) ? `${alias}/${detail}` : page);
}

/** On an event theme's page, links to lists are filtered by that theme. */
function themeQuery(context: PageEntityContext | null | undefined): string {
  const isTheme = context?.entityKind === 'EventTheme' && context.entity;
  return isTheme ? `?eventThemes=${context.entityid ?? context.entity?.id}` : '';
}

function getPathOfKind(target: string, params: RouteMatch['params']): string | undefined {
  const [kind = '', id] = target.split(':');
  const path = aliasIn(kindPaths, kind);
  if (path) return `${path}/${id}`;
  return getWorkspacePath(kind, id, params);
}

/** Falls back to the workspace root when the current route is not inside a workspace. */
function getWorkspacePath(
  kind: string,
  path: string | undefined,
  params: RouteMatch['params'],
): string | undefined {
  const workspace = Object.hasOwn(workspaces, kind) ? workspaces[kind] : undefined;
  if (!workspace) return undefined;
  const id = params[workspace.parameter];
  return id ? `${workspace.path}/${id}/${path}` : workspace.path;
}

/** The list pages that can be filtered by a field value. */
const listPathsByKind: Aliases = { Session: 'sessions', Exhibitor: 'partners' };

/** Returns the path of a kind's list filtered by a field value, or undefined if that list has no filters. */
export function getFilteredListPath(kind: string | null | undefined, field: string, value: unknown) {
  const list = aliasIn(listPathsByKind, kind ?? '');
  return list && `${list}?${field}=${encodeURIComponent(String(value))}`;
}

/** Returns the public URL of a page. `rootUrl` must end with "/". */
export function companionPage(
  rootUrl: string,
  _application: string,
  contentType: string,
  tinyUrl: string,
  lang?: string | null,
  entityId?: string | null,
): string {
  const root = lang ? `${rootUrl}${lang}/` : rootUrl;
  if (contentType === 'contentpage') return `${root}content/${tinyUrl}`;
  if (contentType === 'registration') return `${root}registration/${tinyUrl}`;
  if (contentType !== 'page') return root;
  return root + (aliasIn(pageAliases, tinyUrl) ?? tinyUrl) + (entityId ? `/${entityId}` : '');
}

/** Returns the public root URL of an event. */
export function eventRootUrl(
  host: string,
  tinyUrl: string,
  options?: { acceptHttps?: boolean; tinyUrlFormat?: string },
): string {
  const root = `${options?.acceptHttps ? 'https' : 'http'}://${host}/`;
  return !options || options.tinyUrlFormat?.toLowerCase() === 'url' ? `${root}${tinyUrl}/` : root;
}
