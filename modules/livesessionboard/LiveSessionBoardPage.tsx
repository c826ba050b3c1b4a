/*
 * Shows the organiser's console for the live that the route names. The page reads the event and
 * the user from the slices, asks for a sign-in when the check has found nobody, and otherwise
 * mounts the board as soon as the user, the request managers and both ids are there. The inner
 * component then makes what the board needs: a datasource bound to that live, the languages and
 * the opener of the previews.
 */
import { useMemo, useState } from 'react';
import { realtimeHost } from '#app/core/realtimeService.ts';
import { getVisualConfiguration } from '#app/data/storage/templateGetters.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import { Page } from '#app/pages/page/Page.tsx';
import { RequireConnexionPage } from '#app/pages/page/RequireConnexionPage.tsx';
import { useSlices } from '#app/pages/useSlices.ts';
import { openInSystemBrowser } from '#app/platform/systemBrowser.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { liveUrl } from '#modules/livesession/shared/liveUrl.ts';
import { createBoardDatasource } from './boardDatasource.ts';
import { LiveSessionBoard } from './LiveSessionBoard.tsx';

interface BoardOfLiveProps {
  requestManagers: RequestManagers;
  eventid: string;
  liveId: string;
}

function BoardOfLive({ requestManagers, eventid, liveId }: BoardOfLiveProps) {
  const { event, i18n } = useSlices();
  const urlservice = useInjected('urlservice');
  // The initialiser runs on the first render only, so the board keeps one datasource for as long
  // as it is mounted. Another live needs a new mount, which the `key` set by the page brings
  // about.
  const [datasource] = useState(() => createBoardDatasource(requestManagers, eventid, liveId));
  const [visualconfig] = useState(() => (event.data && getVisualConfiguration(event.data)) ?? undefined);
  const { supported, currentLanguageCode } = i18n;
  // Never empty: with no supported languages and 'fr' as the current one it is ['fr'], and with
  // neither it is ['en']. The memo keeps the fallback the same array between renders.
  const languages = useMemo(
    () => (supported?.length ? supported : [currentLanguageCode ?? 'en']),
    [supported, currentLanguageCode],
  );
  return (
    <LiveSessionBoard
      datasource={datasource}
      eventid={eventid}
      languages={languages}
      realtimehost={realtimeHost}
      visualconfig={visualconfig}
      openPreview={(isSecondScreen) => {
        const kind = isSecondScreen ? 'wall' : 'attendee';
        openInSystemBrowser(liveUrl(kind, liveId, urlservice, event.detail?.computedUrl));
      }}
    />
  );
}

/** The organiser's console. The server decides who may use it, since staff who are not speakers do too. */
export function LiveSessionBoardPage({ match }: PageRouteProps) {
  const { event, user } = useSlices();
  const { requestManagers, eventid } = event;
  // The hub's messages carry the id in lower case, but links may use any case.
  const liveId = match.params.livesessionid?.toLowerCase();
  // Until the check is over, the page below stays empty instead, so a signed-in user doesn't get
  // the sign-in page first.
  if (user.checked && !user.currentUser) return <RequireConnexionPage event={event} user={user} />;
  return (
    <Page event={event} user={user} className="livesessionboardpage bloctheme">
      {user.currentUser && requestManagers && eventid && liveId && (
        <BoardOfLive key={liveId} requestManagers={requestManagers} eventid={eventid} liveId={liveId} />
      )}
    </Page>
  );
}
