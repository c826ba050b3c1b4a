import { type CSSProperties, type ReactNode, useEffect, useMemo, useRef } from 'react';
import { PageTransition } from '#app/components/motion/cssTransitions.tsx';
import { Route, type RouteProps, useRouter } from '#app/components/router.tsx';
import { actions as i18nActions } from '#app/core/texts/i18nService.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { cssUrl } from '#app/helpers/utils.ts';
import { modulesActions } from '#app/pages/loading/moduleLoader.ts';
import { AnimatedSwitch } from '#app/pages/page/AnimatedSwitch.tsx';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { VisualConfiguration } from '#app/types/config.ts';
import type { PageInputs } from '#app/types/pages.ts';

export interface RouteEntry {
  /** Every path matches an entry without one. */
  path?: string;
  exact?: boolean;
  /** The language that the path names. */
  lngcode?: string;
  render(props: PageRouteProps): ReactNode;
}

export type AppPagesProps = PageInputs & RouteProps;

interface Pages extends AppPagesProps {
  routes: readonly RouteEntry[];
  /** The page that is shown has pages of its own, which are the content then. */
  isOuter?: boolean | undefined;
}

/** What shows around the blocs of a page. */
export function pagesBackground(look: VisualConfiguration | null | undefined): CSSProperties {
  const { backgroundColor, backgroundImage } = look?.global ?? {};
  return {
    backgroundColor: backgroundColor ?? undefined,
    backgroundImage: backgroundImage ? cssUrl(backgroundImage) : undefined,
  };
}

/** The page that the address names, with the transition from the one before. */
export function AppPages({ history: _history, routes, isOuter, ...props }: Pages) {
  const { location, visualConfiguration } = props;
  useFocusOnNewPage(location.pathname);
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
          key={entry.path ?? 'not-found'}
          path={entry.path}
          exact={entry.exact}
          render={(route) => <PageInLanguage {...props} {...route} entry={entry} />}
        />
      ))}
    </AnimatedSwitch>
  );
}

/** Keyboards and screen readers go on from the page that was asked for, not from a link that is gone. */
function useFocusOnNewPage(pathname: string): void {
  const shown = useRef(pathname);
  useEffect(() => {
    if (shown.current === pathname) return;
    shown.current = pathname;
    // The last one: a page that leaves stands before it.
    const page = document.querySelector<HTMLElement>('#main-content > .app-page:last-child');
    if (!page) return;
    page.tabIndex = -1;
    page.focus({ preventScroll: true });
  }, [pathname]);
}

interface PageInLanguageProps extends PageRouteProps {
  entry: RouteEntry;
}

/** A page under the path of a language is shown in it. */
function PageInLanguage({ entry, ...props }: PageInLanguageProps) {
  const { lngcode } = entry;
  const { location, match, i18n } = props;
  const { history } = useRouter();
  const { loadLanguage } = useBoundActions(i18nActions);
  const modules = useBoundActions(modulesActions);
  const isCurrent = location.pathname === history.location.pathname;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the address decides, when it is opened
  useEffect(() => {
    if (lngcode && isCurrent && lngcode !== i18n?.currentLanguageCode) loadLanguage(lngcode);
  }, [lngcode]);
  const matched = useMemo(
    () => (lngcode ? { ...match, params: { ...match.params, lngcode } } : match),
    [match, lngcode],
  );
  return entry.render({ ...props, match: matched, modulesActions: modules });
}
