import { useEffect, useRef } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { metadataActions } from '#app/core/appMetaDataService.ts';
import { actions as eventActions } from '#app/core/event/eventService.ts';
import { isAdmitted, isProtected } from '#app/core/event/protectedEvent.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import { AppShellRestrictedEvent } from './AppShellRestrictedEvent.tsx';
import { AppHeader } from './header/AppHeader.tsx';
import { BurgerButton } from './header/BurgerButton.tsx';
import { MobileFooter } from './header/MobileFooter.tsx';
import { layoutClasses } from './layoutClasses.ts';
import { AppMenu } from './menu/AppMenu.tsx';
import { UserMessageSlot } from './messages/UserMessageSlot.tsx';
import { AppShellEventRoutes } from './routes/AppShellEventRoutes.tsx';
import { ShellBoundary } from './ShellBoundary.tsx';
import type { AppShellEventProps } from './shellTypes.ts';

/** The layout of a loaded event, or the restricted page if the user has no access to a protected event. */
export function AppShellEvent(props: AppShellEventProps) {
  const { event, user, location, visualstate, mobilefooter } = props;
  const { showMenu } = useBoundActions(metadataActions);
  const { detail } = event;
  const isRestricted = !detail || (isProtected(detail) && !isAdmitted(user.currentUser?.detail));
  useSyncOnAdmission(isRestricted);
  useRefreshOnReturn();
  if (isRestricted) {
    return <AppShellRestrictedEvent {...props} />;
  }
  // Set when the app is embedded in a page that has its own header and menu.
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
      {!isChromeless && <BurgerButton visualConfiguration={props.visualConfiguration} />}
      <SkipToContent />
      <div className="app-content">
        {!isChromeless && (
          <ShellBoundary template={props.pageheader}>
            <AppHeader {...props} headerTemplate={props.pageheader} />
          </ShellBoundary>
        )}
        <AppShellEventRoutes {...props} />
        {hasFooter && (
          <ShellBoundary template={mobilefooter}>
            <MobileFooter {...props} footerTemplate={mobilefooter} />
          </ShellBoundary>
        )}
      </div>
      <UserMessageSlot event={event} />
      {!isChromeless && (
        <ShellBoundary template={props.pagemenu}>
          <AppMenu {...props} menuTemplate={props.pagemenu} onHide={() => showMenu(false)} />
        </ShellBoundary>
      )}
    </div>
  );
}

/** A protected event was synced without its content, if its user has registered or was admitted only now. */
function useSyncOnAdmission(isRestricted: boolean): void {
  const { eventCheckForUser } = useBoundActions(eventActions);
  const wasRestricted = useRef(isRestricted);
  useEffect(() => {
    if (wasRestricted.current && !isRestricted) eventCheckForUser();
    wasRestricted.current = isRestricted;
  }, [isRestricted, eventCheckForUser]);
}

/** In milliseconds. After a shorter absence the page stays as it is: rendering it again stalls a slow phone. */
const minAbsence = 60_000;

/** A phone that is unlocked the next day still shows the page as it was, with what depends on the date. */
function useRefreshOnReturn(): void {
  const { eventDataChanged, checkEventData } = useBoundActions(eventActions);
  useEffect(() => {
    let hiddenAt = Date.now();
    function onVisibilityChange() {
      if (document.visibilityState !== 'visible') {
        hiddenAt = Date.now();
      } else if (Date.now() - hiddenAt > minAbsence) {
        eventDataChanged();
        checkEventData();
      }
    }
    document.addEventListener('visibilitychange', onVisibilityChange);
    return () => document.removeEventListener('visibilitychange', onVisibilityChange);
  }, [eventDataChanged, checkEventData]);
}

/** Skip link: lets keyboard users jump past the header. */
const SkipToContent = () => (
  <button
    type="button"
    className="app-skiplink visually-hidden"
    onClick={() => document.getElementById('main-content')?.focus()}
  >
    <AppTextLabel i18n="accessibility.maincontent.skipto" />
  </button>
);
