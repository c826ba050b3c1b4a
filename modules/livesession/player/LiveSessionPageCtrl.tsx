import { isAdmitted } from '#app/core/event/protectedEvent.ts';
import { syncCurrentUserDetail } from '#app/core/user/currentUserSync.ts';
import { readAgain } from '#app/core/user/readAgain.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import { useSlices } from '#app/pages/useSlices.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { LiveSource } from '../data/liveDatasource.ts';
import { LivePage } from '../LivePage.tsx';
import { checkUserState, viewerOf } from '../liveAccess.ts';
import type { LiveProps } from '../shared/display/displayTypes.ts';
import { LiveLoader } from '../shared/display/LiveMessage.tsx';
import { LiveSessionContent } from '../shared/player/LiveSessionContent.tsx';
import { LiveSessionData } from './LiveSessionData.tsx';

/** Somebody who is not admitted may have registered at the event's desk since their phone last asked. */
const readRegistrations = (): AppThunk<Promise<unknown>> => (dispatch, getState) =>
  Promise.all([
    dispatch(readAgain('syncUserSessions')),
    !isAdmitted(getState().user.currentUser?.detail) && dispatch(syncCurrentUserDetail()),
  ]);

/** Reads the user's registrations before it refuses them: after a log-in, they may still be on their way. */
function AdmittedContent(live: LiveProps) {
  const { event, user } = useSlices();
  const dispatch = useAppDispatch();
  const { livesession } = live;
  const viewer = viewerOf(livesession?.sessionId, event, user);
  const refusal = livesession ? checkUserState(livesession, viewer) : undefined;
  const { status } = useAsync(() => dispatch(readRegistrations()), [dispatch], {
    enabled: viewer.isSignedIn && Boolean(refusal),
  });
  if (status === 'loading') return <LiveLoader />;
  return <LiveSessionContent {...live} getUserStatus={() => refusal} />;
}

const LiveSessionPage = (source: LiveSource) => (
  <LiveSessionData {...source}>{(live) => <AdmittedContent {...live} />}</LiveSessionData>
);

/** The page on which an attendee takes part in a live. */
export const LiveSessionPageCtrl = ({ match }: PageRouteProps) => (
  <LivePage match={match} className="livesessionpage" content={LiveSessionPage} />
);
