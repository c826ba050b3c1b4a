import { useLayoutEffect, useState } from 'react';
import { useDispatch } from 'react-redux';
import { useHistoryLocation, useRouter } from '#app/components/router.tsx';
import { actions as eventActions } from '#app/core/event/eventService.ts';
import { actions as i18nActions } from '#app/core/texts/i18nService.ts';
import { rootWebsiteActions } from '#app/core/website/rootWebsiteService.ts';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import { AppShell } from '#app/shell/AppShell.tsx';
import type { AppDispatch, AppThunk } from '#app/types/state.ts';

/**
 * An event below its key, open for as long as the address is its own. Its shell must be gone before the event is
 * cleared: it takes another event, or none, for a reason to start the app anew.
 */
export function EventOfWebsite({ match, location, history, visualstate }: PageRouteProps) {
  const dispatch = useDispatch<AppDispatch>();
  const { pathname } = useHistoryLocation(useRouter().history);
  const isHere = `${pathname}/`.startsWith(`${match.url}/`);
  // While the event is open: the language in which the reader came, if they came from a page.
  const [language, setLanguage] = useState<string | null>();
  // Before the next page starts: it must find nobody and nothing of the event.
  useLayoutEffect(() => {
    if (!isHere) return undefined;
    const before = dispatch(enterEvent());
    setLanguage(before);
    return () => {
      setLanguage(undefined);
      dispatch(leaveEvent(before));
    };
  }, [isHere, dispatch]);

  if (!isHere || language === undefined) return <div />;
  const inLanguage = { ...match, params: { ...match.params, lngcode: language ?? undefined } };
  // The website's look, menus and footer stay behind: they are not the event's.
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
    // An event that doesn't speak the reader's language has changed it without being asked.
    const wasForced = formerLanguage && !supported?.includes(formerLanguage);
    dispatch(i18nActions.autoinit(wasForced ? formerLanguage : currentLanguageCode));
  };
