import type { History, Location } from 'history';
import { match as compile, type MatchFunction, type Match as PathMatch } from 'path-to-regexp';
import {
  Children,
  type ComponentType,
  isValidElement,
  type ReactElement,
  type ReactNode,
  useMemo,
  useSyncExternalStore,
} from 'react';
import { ProvideInjected, useInjected } from '#app/helpers/injectedContext.ts';
import type { RouteLocation, RouteMatch, RouterValue } from '#app/types/pages.ts';

/**
 * The app's router: thin components over one `history`. The history is reachable outside components and supports
 * several navigation guards at once, which popovers, messages and forms rely on.
 */

export type AppHistory = History;

export interface RouteProps {
  location: RouteLocation;
  match: RouteMatch;
  history: AppHistory;
}

export interface PathOptions {
  /** Without a path, the route matches everything. */
  path?: string;
  /** The whole pathname must match, not only its beginning. */
  exact?: boolean;
}

const matchers = new Map<string, MatchFunction<Record<string, string>>>();

function matcherFor(path: string, exact: boolean) {
  const key = `${exact}${path}`;
  let matcher = matchers.get(key);
  if (!matcher) {
    // As a prefix, "/" matches every path.
    const pattern = path === '/' && !exact ? '' : path;
    matcher = compile<Record<string, string>>(pattern, { end: exact, decode: decodeSegment });
    matchers.set(key, matcher);
  }
  return matcher;
}

/** A badly encoded segment of a shared link is kept as it is instead of breaking the page. */
function decodeSegment(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}

export function matchPath(pathname: string, { path, exact = false }: PathOptions): RouteMatch | null {
  if (path === undefined) {
    return { path: '', url: '', params: {}, isExact: false };
  }
  const found: PathMatch<Record<string, string>> | false = matcherFor(path, exact)(pathname);
  if (!found) {
    return null;
  }
  const url = found.path || '/';
  return { path, url, params: { ...found.params }, isExact: trimEnd(url) === trimEnd(pathname) };
}

const trimEnd = (path: string) => (path.length > 1 && path.endsWith('/') ? path.slice(0, -1) : path);

export const useRouter = (): RouterValue => useInjected('router');

export function useHistoryLocation(history: AppHistory): Location {
  return useSyncExternalStore(
    (changed) => history.listen(changed),
    () => history.location,
  );
}

export function Router({ history, children }: { history: AppHistory; children?: ReactNode }) {
  const location = useHistoryLocation(history);
  const value = useMemo(
    () => ({
      history,
      route: {
        location,
        match: { path: '/', url: '/', params: {}, isExact: location.pathname === '/' },
      },
    }),
    [history, location],
  );
  return (
    <ProvideInjected name="router" value={value}>
      {children}
    </ProvideInjected>
  );
}

export interface RouteElementProps extends PathOptions {
  component?: ComponentType<RouteProps>;
  render?(props: RouteProps): ReactNode;
  children?: ReactNode;
  /** Overrides the router's location: an exiting page keeps the one it had. */
  location?: RouteLocation;
  computedMatch?: RouteMatch;
}

/** Renders its content when the path matches. */
export function Route({
  component: Component,
  render,
  children,
  location: givenLocation,
  computedMatch,
  ...path
}: RouteElementProps) {
  const router = useRouter();
  const location = givenLocation ?? router.route.location;
  const found = computedMatch ?? matchPath(location.pathname, path);
  // Keep the match's identity while its params are equal, so that a query change doesn't reinitialise pages.
  const matchKey = found && JSON.stringify(found);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key identifies the match.
  const match = useMemo(() => found, [matchKey]);
  const { history } = router;
  const value = useMemo(() => match && { history, route: { location, match } }, [history, location, match]);
  if (!match || !value) {
    return null;
  }
  const props = { history, location, match };
  return (
    <ProvideInjected name="router" value={value}>
      {Component ? <Component {...props} /> : render ? render(props) : children}
    </ProvideInjected>
  );
}

export type RouteElement = ReactElement<RouteElementProps>;

/** The first route element whose path matches. */
export function findRoute(
  children: ReactNode,
  pathname: string,
): { route: RouteElement; match: RouteMatch } | null {
  for (const child of Children.toArray(children)) {
    if (isValidElement<RouteElementProps>(child)) {
      const match = matchPath(pathname, child.props);
      if (match) {
        return { route: child, match };
      }
    }
  }
  return null;
}

export function Switch({ children, location }: { children?: ReactNode; location?: RouteLocation }) {
  const router = useRouter();
  const shown = location ?? router.route.location;
  const found = findRoute(children, shown.pathname);
  if (!found) {
    return null;
  }
  return <Route key={found.route.key} {...found.route.props} location={shown} computedMatch={found.match} />;
}
