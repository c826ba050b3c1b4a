import { useLayoutEffect, useState } from 'react';
import { useHistoryLocation, useRouter } from '#app/components/router.tsx';
import { actions as eventActions } from '#app/core/event/eventService.ts';
import { actions as i18nActions } from '#app/core/texts/i18nService.ts';
import { rootWebsiteActions } from '#app/core/website/rootWebsiteService.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import { AppShell } from '#app/shell/AppShell.tsx';

/**
 * Renders an event of the website while the URL is under its key. The event's shell must unmount before the
 * event is cleared, because it reloads the app when its event changes.
 */
export function EventOfWebsite({ match, location, history, visualstate }: PageRouteProps) {
  const dispatch = useAppDispatch();
  const { pathname } = useHistoryLocation(useRouter().history);
  // Coming back mounts a new page while this one may still be exiting. If this one opened the event again, it would
  // clear it under the new page on unmounting.
  const [isActive, setActive] = useState(true);
  if (isActive && !`${pathname}/`.startsWith(`${match.url}/`)) setActive(false);
  const [isOpen, setOpen] = useState(false);
  // A layout effect, so that the event and its user are cleared before the next page initialises.
  useLayoutEffect(() => {
    if (!isActive) return undefined;
    dispatch(rootWebsiteActions.hasCurrentEvent(true));
    setOpen(true);
    return () => {
      dispatch(rootWebsiteActions.hasCurrentEvent(false));
      dispatch(eventActions.clearCurrentEvent());
      dispatch(i18nActions.autoinit());
    };
  }, [isActive, dispatch]);

  if (!isActive || !isOpen) return <div />;
  // The website's theme, menus and footer are not passed on: the event has its own.
  return <AppShell match={match} location={location} history={history} visualstate={visualstate} />;
}
