/*
 * Lays out the website's routes between its burger button, header, messages and menu. A single
 * condition switches all of these off while an event is open or the website has not loaded, and
 * the routes are rendered in both cases. The props pass through to the header, the routes and the
 * menu, so each of them gets the same slices and templates.
 */
import type { RouteProps } from '#app/components/router.tsx';
import { metadataActions } from '#app/core/appMetaDataService.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import { AppHeader } from '#app/shell/header/AppHeader.tsx';
import { BurgerButton } from '#app/shell/header/BurgerButton.tsx';
import { layoutClasses } from '#app/shell/layoutClasses.ts';
import { AppMenu } from '#app/shell/menu/AppMenu.tsx';
import { AppUserMessage } from '#app/shell/messages/AppUserMessage.tsx';
import { ShellBoundary } from '#app/shell/ShellBoundary.tsx';
import type { ShellTemplates } from '#app/shell/useShellTemplates.ts';
import type { PageInputs } from '#app/types/pages.ts';
import { AppShellWebsiteRoutes } from './AppShellWebsiteRoutes.tsx';

export type RootWebsiteLayoutProps = PageInputs & RouteProps & ShellTemplates;

/** The website's pages with their header and menu; an open event has its own. */
export function RootWebsiteLayout(props: RootWebsiteLayoutProps) {
  const { rootwebsite, event } = props;
  const { showMenu } = useBoundActions(metadataActions);
  const { detail, hasCurrentEvent } = rootwebsite ?? {};
  const showsChrome = detail && !hasCurrentEvent;
  // The switched-off parts leave `false` or an undefined value in their places among the children,
  // so React keeps `AppShellWebsiteRoutes` at the same position. An open event is rendered inside
  // those routes and would be remounted if the position changed.
  return (
    <div
      className={classNames(
        layoutClasses(),
        detail && `rootwebsite-${detail.id}`,
        hasCurrentEvent && 'noheader',
      )}
    >
      {showsChrome && <BurgerButton visualConfiguration={props.visualConfiguration} />}
      <div className="app-content">
        {showsChrome && (
          <ShellBoundary template={props.pageheader}>
            <AppHeader {...props} headerTemplate={props.pageheader} isRootWebsite />
          </ShellBoundary>
        )}
        <AppShellWebsiteRoutes {...props} />
      </div>
      {showsChrome && (
        <>
          <AppUserMessage event={event} />
          <ShellBoundary template={props.pagemenu}>
            <AppMenu {...props} menuTemplate={props.pagemenu} onHide={() => showMenu(false)} isRootWebsite />
          </ShellBoundary>
        </>
      )}
    </div>
  );
}
