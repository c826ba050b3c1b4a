import { useLayoutEffect, useState } from 'react';
import { useHistoryLocation, useRouter } from '#app/components/router.tsx';
import { actions as eventActions } from '#app/core/event/eventService.ts';
import { actions as i18nActions } from '#app/core/texts/i18nService.ts';
import { rootWebsiteActions } from '#app/core/website/rootWebsiteService.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import { AppShell } from '#app/shell/AppShell.tsx';
import type { AppThunk } from '#app/types/state.ts';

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
  // The language of the page that the user came from; null for a direct visit, undefined while the event is
  // closed.
  const [language, setLanguage] = useState<string | null>();
  // A layout effect, so that the event and its user are cleared before the next page initialises.
  useLayoutEffect(() => {
    if (!isActive) return undefined;
    const before = dispatch(enterEvent());
    setLanguage(before);
    return () => {
      setLanguage(undefined);
      dispatch(leaveEvent(before));
    };
  }, [isActive, dispatch]);

  if (!isActive || language === undefined) return <div />;
  const inLanguage = { ...match, params: { ...match.params, lngcode: language ?? undefined } };
  // The website's theme, menus and footer are not passed on: the event has its own.
  return <AppShell match={inLanguage} location={location} history={history} visualstate={visualstate} />;
}

const enterEvent = (): AppThunk<string | null> => (dispatch, getState) => {
  dispatch(rootWebsiteActions.hasCurrentEvent(true));
  const { pages, i18n } = getState();
  return pages.currentPageId ? i18n.currentLanguageCode : null;
};

const leaveEvent =
  (formerLanguage: string | null): AppThunk =>
  (dispatch, getState) => {
    const { supported, currentLanguageCode } = getState().i18n;
    dispatch(rootWebsiteActions.hasCurrentEvent(false));
    dispatch(eventActions.clearCurrentEvent());
    // Restore the user's language if the event changed it because it doesn't support it.
    const wasForced = formerLanguage && !supported?.includes(formerLanguage);
    dispatch(i18nActions.autoinit(wasForced ? formerLanguage : currentLanguageCode));
  };
