import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { RouteProps } from '#app/components/router.tsx';
import { metadataActions } from '#app/core/appMetaDataService.ts';
import { isAdmitted, isProtected } from '#app/core/event/protectedEvent.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { PageInputs } from '#app/types/pages.ts';
import { AppShellRestrictedEvent } from './AppShellRestrictedEvent.tsx';
import { AppHeader } from './header/AppHeader.tsx';
import { BurgerButton } from './header/BurgerButton.tsx';
import { MobileFooter } from './header/MobileFooter.tsx';
import { layoutClasses } from './layoutClasses.ts';
import { AppMenu } from './menu/AppMenu.tsx';
import { AppUserMessage } from './messages/AppUserMessage.tsx';
import { AppShellEventRoutes } from './routes/AppShellEventRoutes.tsx';
import type { ShellTemplates } from './useShellTemplates.ts';

export type AppShellEventProps = PageInputs & RouteProps & ShellTemplates;

/** The layout of an event that is ready, or what a stranger sees of one that is for its own people. */
export function AppShellEvent(props: AppShellEventProps) {
  const { event, user, location, visualstate, mobilefooter } = props;
  const { showMenu } = useBoundActions(metadataActions);
  const { detail } = event;
  if (!detail || (isProtected(detail) && !isAdmitted(user.currentUser?.detail))) {
    return <AppShellRestrictedEvent {...props} />;
  }
  // Embedded in another page, which has a frame of its own.
  const isChromeless = Boolean(new URLSearchParams(location.search).get('_chromeless'));
  const hasFooter = Boolean(
    !window.INITIAL_STATE && mobilefooter && visualstate && !visualstate.includes('M'),
  );
  return (
    <div
      className={classNames(
        layoutClasses(),
        isChromeless && 'chromeless',
        hasFooter && 'with-mobilefooter',
        `event-${detail.id}`,
      )}
    >
      <SkipToContent />
      <div className="app-content">
        {!isChromeless && <AppHeader {...props} headerTemplate={props.pageheader} />}
        <AppShellEventRoutes {...props} />
        {hasFooter && <MobileFooter {...props} footerTemplate={mobilefooter} />}
      </div>
      <AppUserMessage event={event} />
      {!isChromeless && (
        <>
          <BurgerButton visualConfiguration={props.visualConfiguration} />
          <AppMenu {...props} menuTemplate={props.pagemenu} onHide={() => showMenu(false)} />
        </>
      )}
    </div>
  );
}

/** For keyboards: past the header's links. */
const SkipToContent = () => (
  <button
    type="button"
    className="app-skiplink visually-hidden"
    onClick={() => document.getElementById('main-content')?.focus()}
  >
    <AppTextLabel i18n="accessibility.maincontent.skipto" />
  </button>
);
