/*
 * Draws the reduced layout that AppShellEvent returns while the user has no access. A Switch tries
 * the event's public routes first and falls back to a single page built from the template for
 * pageName. Effects set up that page and apply the language of the path, and the header appears if
 * it has something to offer. The event's detail can be missing here, because AppShellEvent treats
 * an event without one as restricted.
 */
import { useEffect, useMemo } from 'react';
import { Route, Switch } from '#app/components/router.tsx';
import { VisualConfiguration } from '#app/components/theme/VisualConfiguration.tsx';
import { actions as i18nActions, languageInPath } from '#app/core/texts/i18nService.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { usePrefetchedModules } from '#app/pages/loading/prefetchModules.ts';
import { DynamicPage } from '#app/pages/page/DynamicPage.tsx';
import { Page } from '#app/pages/page/Page.tsx';
import { pageActions } from '#app/pages/pageService.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import { BackButton, useGoBack } from './header/AppHeader.tsx';
import { AppHeaderLanguage } from './header/AppHeaderLanguage.tsx';
import { getBarStyle } from './header/barStyle.ts';
import { layoutClasses } from './layoutClasses.ts';
import { UserMessageSlot } from './messages/UserMessageSlot.tsx';
import { pagesBackground } from './routes/AppPages.tsx';
import { computeEventRoutes } from './routes/eventRoutes.tsx';
import type { AppShellEventProps } from './shellTypes.ts';

/**
 * Names the page for its initialisation, for the prefetch and in the template key, so the three
 * have to stay the same.
 */
const pageName = 'nouserlogged';

/** What a protected event shows to users without access: one page, and those of its e-mails' links. */
export function AppShellRestrictedEvent(props: AppShellEventProps) {
  const { event, user, i18n, visualConfiguration, match } = props;
  // This filter decides what people without access can open: a route marked as public is reachable
  // here without a sign-in.
  const publicRoutes = useMemo(
    () => computeEventRoutes(match.path, event.detail).filter(({ isPublic }) => isPublic),
    [match.path, event.detail],
  );
  const { initCurrentPage } = useBoundActions(pageActions);
  useEffect(() => {
    initCurrentPage(null, null, pageName);
  }, [initCurrentPage]);
  usePrefetchedModules(pageName);
  // The routes, which switch to the language in the path, only open with the event.
  const { autoinit } = useBoundActions(i18nActions);
  const language = languageInPath(props, i18n.supported);
  // Runs when the language in the path changes, so a plain re-render does not set it again. A path
  // without a language leaves the current one alone.
  useEffect(() => {
    if (language) autoinit(language);
  }, [language, autoinit]);
  // A user who came from a list of events may have no other way back.
  const goBack = useGoBack();
  // A missing list counts as zero languages, and a single one gives no choice. If there is no way
  // back either, the whole header is left out.
  const hasLanguages = (i18n.supported?.length ?? 0) > 1;
  // The root element and the prefix of the theme's rules share this class, so the colours apply
  // inside this layout. Without a detail both use "event-ukn".
  const eventClass = `event-${event.detail?.id ?? 'ukn'}`;
  return (
    <div className={classNames(layoutClasses(), eventClass)}>
      <VisualConfiguration visualConfiguration={visualConfiguration} prefix={`.${eventClass} `} />
      <div className="app-content" style={pagesBackground(visualConfiguration)}>
        {(goBack || hasLanguages) && (
          <header className="app-header restricted" style={getBarStyle(visualConfiguration, 'appHeader')}>
            <div className="app-header-content">
              {goBack && <BackButton goBack={goBack} />}
              <AppHeaderLanguage i18n={i18n} />
            </div>
          </header>
        )}
        <Switch location={props.location}>
          {publicRoutes.map(({ path, exact, render }) => (
            <Route key={path} path={path} exact={exact} render={(route) => render({ ...props, ...route })} />
          ))}
          <Route
            render={() => (
              <Page event={event} user={user} className="nouserloggedpage">
                <DynamicPage {...props} pagefooter={null} template={`companion.page.${pageName}`} />
              </Page>
            )}
          />
        </Switch>
      </div>
      <UserMessageSlot event={event} />
    </div>
  );
}
