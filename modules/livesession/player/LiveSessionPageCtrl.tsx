import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import { useSlices } from '#app/pages/useSlices.ts';
import type { LiveSource } from '../data/liveDatasource.ts';
import { LivePage } from '../LivePage.tsx';
import { checkUserState, viewerOf } from '../liveAccess.ts';
import type { LiveSession } from '../shared/liveRecords.ts';
import { LiveSessionContent } from '../shared/player/LiveSessionContent.tsx';
import { LiveSessionData } from './LiveSessionData.tsx';

function LiveSessionPage(source: LiveSource) {
  const { event, user } = useSlices();
  const getUserStatus = (live: LiveSession) => checkUserState(live, viewerOf(live.sessionId, event, user));
  return (
    <LiveSessionData {...source}>
      {(live) => <LiveSessionContent {...live} getUserStatus={getUserStatus} />}
    </LiveSessionData>
  );
}

/** The page on which an attendee takes part in a live. */
export const LiveSessionPageCtrl = ({ match }: PageRouteProps) => (
  <LivePage match={match} className="livesessionpage" content={LiveSessionPage} />
);
