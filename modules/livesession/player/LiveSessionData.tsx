import type { ReactNode } from 'react';
import { useBodyEvent } from '../data/hubEvents.ts';
import type { LiveSource } from '../data/liveDatasource.ts';
import { useLiveDefinition } from '../data/useLiveDefinition.ts';
import { useLiveRealtime } from '../data/useLiveRealtime.ts';
import type { LiveProps } from '../shared/display/displayTypes.ts';
import { LiveFailure, LiveLoader } from '../shared/display/LiveMessage.tsx';
import { liveView } from '../shared/liveView.ts';
import { useLiveState } from './useLiveState.ts';
import { useMyAnswers } from './useMyAnswers.ts';

interface LiveSessionDataProps extends LiveSource {
  isPreview?: boolean;
  children(live: LiveProps): ReactNode;
}

/** Holds a live's data while the player is shown: its definition, its last state and this device's answers. */
export function LiveSessionData({ children, isPreview, ...source }: LiveSessionDataProps) {
  const livesessionstate = useLiveState(source);
  const { value: livesession, hasFailed, reload: reloadLive } = useLiveDefinition(source, livesessionstate);
  const mine = useMyAnswers(source);

  // The answers too, which a reset deletes.
  const refresh = () => Promise.all([reloadLive(), mine.reload()]);
  useLiveRealtime(source, { onRefreshLive: refresh });
  useBodyEvent(isPreview ? 'velmar.livereload' : undefined, refresh);

  if (!livesession) return hasFailed ? <LiveFailure onRetry={refresh} /> : <LiveLoader />;
  const { isActive, step, ended } = liveView(livesession, livesessionstate);
  return children({
    ...source,
    livesession,
    livesessionstate,
    isActive,
    currentStep: step,
    currentStepEnded: ended,
    currentStepAnswers: mine.answers.filter(({ liveSessionStepId }) => liveSessionStepId === step?.id),
    onAddAnswer: step && ((answer) => mine.add(step.id, answer)),
  });
}
