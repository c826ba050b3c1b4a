import { type CSSProperties, type ReactNode, useEffect, useMemo, useRef } from 'react';
import { PageTransition } from '#app/components/motion/cssTransitions.tsx';
import { Route, type RouteProps, useRouter } from '#app/components/router.tsx';
import { actions as i18nActions } from '#app/core/texts/i18nService.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { cssUrl } from '#app/helpers/utils.ts';
import { modulesActions } from '#app/pages/loading/moduleLoader.ts';
import { usePrefetchedModules } from '#app/pages/loading/prefetchModules.ts';
import { AnimatedSwitch } from '#app/pages/page/AnimatedSwitch.tsx';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { VisualConfiguration } from '#app/types/config.ts';
import type { PageInputs } from '#app/types/pages.ts';

export interface RouteEntry {
  /** An entry without a path matches every URL. */
  path?: string;
  exact?: boolean;
  /** The language code in the path. */
  lngcode?: string;
  /** Entries with the same key are one page, which stays mounted between them. Defaults to the path. */
  pageKey?: string;
  /** A protected event shows it to everybody. */
  isPublic?: boolean;
  render(props: PageRouteProps): ReactNode;
}

export type AppPagesProps = PageInputs & RouteProps;

interface Pages extends AppPagesProps {
  routes: readonly RouteEntry[];
  /** Set when the current page has nested routes, which then form the main landmark. */
  isOuter?: boolean | undefined;
}

/** The background behind the blocs of a page. */
export function pagesBackground(visualConfiguration: VisualConfiguration | null | undefined): CSSProperties {
  const { backgroundColor, backgroundImage } = visualConfiguration?.global ?? {};
  return {
    backgroundColor: backgroundColor ?? undefined,
    backgroundImage: backgroundImage ? cssUrl(backgroundImage) : undefined,
  };
}

/** Renders the page that matches the URL, with a page transition. */
export function AppPages({ history: _history, routes, isOuter, ...props }: Pages) {
  const { location, visualConfiguration } = props;
  useFocusOnNewPage(location.pathname);
  usePrefetchedModules(location.pathname);
  return (
    <AnimatedSwitch
      {...(!isOuter && { id: 'main-content', role: 'main', tabIndex: -1 })}
      className={classNames('app-pages', visualConfiguration?.global?.appTheme)}
      style={pagesBackground(visualConfiguration)}
      location={location}
      transitionComponent={PageTransition}
    >
      {routes.map((entry) => (
        <Route
          key={entry.pageKey ?? entry.path ?? 'not-found'}
          path={entry.path}
          exact={entry.exact}
          render={(route) => <LocalizedPage {...props} {...route} entry={entry} />}
        />
      ))}
    </AnimatedSwitch>
  );
}

/** Moves focus to the new page after a navigation, for keyboard and screen reader users. */
function useFocusOnNewPage(pathname: string): void {
  const shown = useRef(pathname);
  useEffect(() => {
    if (shown.current === pathname) return;
    shown.current = pathname;
    // The exiting page is still in the DOM, before the new one.
    const outer = document.querySelector<HTMLElement>('#main-content > .app-page:last-child');
    // A page with routes of its own: the focus skips its menu.
    const page = outer?.querySelector<HTMLElement>('.app-pages > .app-page:last-child') ?? outer;
    if (!page) return;
    page.tabIndex = -1;
    page.focus({ preventScroll: true });
  }, [pathname]);
}

interface LocalizedPageProps extends PageRouteProps {
  entry: RouteEntry;
}

/** Switches to the language in the page's path, if there is one. */
function LocalizedPage({ entry, ...props }: LocalizedPageProps) {
  const { lngcode } = entry;
  const { location, match } = props;
  const { history } = useRouter();
  const { autoinit } = useBoundActions(i18nActions);
  const modules = useBoundActions(modulesActions);
  const isCurrent = location.pathname === history.location.pathname;
  // Even if it is the current one, since the language chosen before may still be loading.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the URL sets the language only when its code changes
  useEffect(() => {
    if (lngcode && isCurrent) autoinit(lngcode);
  }, [lngcode]);
  const matched = useMemo(
    () => (lngcode ? { ...match, params: { ...match.params, lngcode } } : match),
    [match, lngcode],
  );
  return entry.render({ ...props, match: matched, modulesActions: modules });
}
