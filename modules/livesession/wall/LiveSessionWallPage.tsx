/*
 * Shows a live on a second screen and keeps it up to date. The page hands its live source through
 * the access gate to the follower, which combines three things: the live loaded from the
 * datasource, the latest state from the hub, and the wall data sent by the speaker's side. A state
 * is shown at once and also asks for a fresh copy of the live, at a limited rate. The hooks that
 * load and join the live sit behind the gate, so they don't run before it opens.
 */
import { useEffect, useState } from 'react';
import { throttled } from '#app/helpers/async/rateLimit.ts';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import type { LiveSource } from '../data/liveDatasource.ts';
import { useLiveRealtime } from '../data/useLiveRealtime.ts';
import { useReloadable } from '../data/useReloadable.ts';
import { LivePage } from '../LivePage.tsx';
import { LiveFailure, LiveLoader } from '../shared/display/LiveMessage.tsx';
import type { LiveSessionState, SecondScreenData } from '../shared/liveRecords.ts';
import { liveView } from '../shared/liveView.ts';
import { SecondScreen } from '../shared/secondScreen/SecondScreen.tsx';
import { secondScreenChannel } from '../shared/secondScreenChannel.ts';
import { useLiveStates } from '../shared/useLiveStates.ts';
import { AccessCodeGate } from './AccessCodeGate.tsx';

/** Each vote brings a state, so these load the live again only this often, in milliseconds. */
const reloadInterval = 2000;

function FollowedSecondScreen(source: LiveSource) {
  const { datasource, eventid, livesessionid } = source;
  const {
    value: livesession,
    failure,
    reload,
  } = useReloadable(() => datasource.getLiveSession(eventid, livesessionid));
  const [state, setState] = useState<LiveSessionState>();
  // Filled by the realtime connection and by the browser channel alike; whichever speaks last
  // wins.
  const [wallData, setWallData] = useState<SecondScreenData>();
  // Kept in state so that all renders share one throttle; a new one per render would forget when
  // the last load was. The load is an argument, so each call brings the `reload` of its own
  // render.
  const [inTurn] = useState(() => throttled((load: () => unknown) => load(), reloadInterval));
  useLiveStates(eventid, livesessionid, (received) => {
    setState(received);
    // The speaker may have changed the live since, and nothing else tells so on every platform.
    inTurn(reload);
  });
  // A refresh that is asked for explicitly loads the live without the throttle.
  useLiveRealtime(source, { onRefreshLive: reload, onReceiveWallState: setWallData });
  // The channel's name contains the live's id, so another live needs another channel. Closing the
  // old one keeps its messages from reaching the new live's screen.
  useEffect(() => {
    const channel = secondScreenChannel(livesessionid);
    channel.onmessage = ({ data }) => setWallData(data);
    return () => channel.close();
  }, [livesessionid]);

  // Once there is a live to show, a failure no longer takes over the screen.
  if (!livesession) return failure ? <LiveFailure failure={failure} onRetry={reload} /> : <LiveLoader />;
  // The wall data is held against this step during the render. A question of step q1 is dropped as
  // soon as the step is q2, and since undefined fails the condition below, the extra render
  // doesn't repeat itself.
  const { isActive, step, ended } = liveView(livesession, state);
  // A question put forward must not come back when its step runs again.
  if (wallData?.showQuestion && wallData.showQuestion.liveSessionStepId !== step?.id) setWallData(undefined);
  return (
    <SecondScreen
      {...source}
      livesession={livesession}
      livesessionstate={state}
      isActive={isActive}
      currentStep={step}
      currentStepEnded={ended}
      secondScreenData={wallData}
    />
  );
}

const LiveSessionWall = (source: LiveSource) => (
  <AccessCodeGate {...source}>
    <FollowedSecondScreen {...source} />
  </AccessCodeGate>
);

/** The page that a projector opens. */
export const LiveSessionWallPage = ({ match }: PageRouteProps) => (
  <LivePage match={match} className="livesessionwall" content={LiveSessionWall} />
);
