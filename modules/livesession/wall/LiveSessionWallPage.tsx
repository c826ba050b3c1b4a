import { useState } from 'react';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import type { LiveSource } from '../data/liveDatasource.ts';
import { useLiveDefinition } from '../data/useLiveDefinition.ts';
import { useLiveRealtime } from '../data/useLiveRealtime.ts';
import { LivePage } from '../LivePage.tsx';
import { LiveFailure, LiveLoader } from '../shared/display/LiveMessage.tsx';
import type { LiveSessionState, SecondScreenData } from '../shared/liveRecords.ts';
import { liveView } from '../shared/liveView.ts';
import { SecondScreen } from '../shared/secondScreen/SecondScreen.tsx';
import { AccessCodeGate } from './AccessCodeGate.tsx';

function FollowedSecondScreen(source: LiveSource) {
  const [state, setState] = useState<LiveSessionState>();
  const { value: livesession, failure, reload } = useLiveDefinition(source, state);
  const [wallData, setWallData] = useState<SecondScreenData>();
  useLiveRealtime(source, {
    onRefreshLive: reload,
    onReceiveState: setState,
    onReceiveWallState: setWallData,
  });

  if (!livesession) return failure ? <LiveFailure failure={failure} onRetry={reload} /> : <LiveLoader />;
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
