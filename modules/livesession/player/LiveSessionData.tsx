import { type ReactNode, useState } from 'react';
import type { LiveSource } from '../data/liveDatasource.ts';
import { ownMoment, useLiveDefinition } from '../data/useLiveDefinition.ts';
import { useLiveRealtime } from '../data/useLiveRealtime.ts';
import type { LiveProps } from '../shared/display/displayTypes.ts';
import { LiveFailure, LiveLoader } from '../shared/display/LiveMessage.tsx';
import { useBodyEvent } from '../shared/hubEvents.ts';
import type { AnswerBody, LiveSessionState } from '../shared/liveRecords.ts';
import { liveView } from '../shared/liveView.ts';
import { useLiveStates } from '../shared/useLiveStates.ts';
import { useMyAnswers } from './useMyAnswers.ts';

interface LiveSessionDataProps extends LiveSource {
  isPreview?: boolean;
  children(live: LiveProps): ReactNode;
}

/** Holds a live's data while the player is shown: its definition, its last state and this device's answers. */
export function LiveSessionData({ children, isPreview, ...source }: LiveSessionDataProps) {
  const [received, setReceived] = useState<LiveSessionState>();
  useLiveStates(source.eventid, source.livesessionid, (state) => {
    setReceived(state);
    const { liveSessionStepId, data } = state.detail ?? {};
    const hasAnswered = mine.answers.some((answer) => answer.liveSessionStepId === liveSessionStepId);
    // Not every hub tells of a reset otherwise.
    if (data?.total === 0 && hasAnswered) ownMoment().then(mine.reload);
  });
  const [outdated, setOutdated] = useState<LiveSessionState>();
  const livesessionstate = received === outdated ? undefined : received;
  const { value: livesession, failure, reload: reloadLive } = useLiveDefinition(source, livesessionstate);
  const mine = useMyAnswers(source);
  const [drafts] = useState(() => new Map<string, string>());

  // The answers too, which a reset deletes.
  const refresh = () => Promise.all([reloadLive(), mine.reload()]);
  useLiveRealtime(source, { onRefreshLive: () => ownMoment().then(refresh) });
  useBodyEvent(isPreview ? 'velmar.livereload' : undefined, refresh);

  async function answerStep(stepId: string, answer: AnswerBody) {
    try {
      await mine.add(stepId, answer);
    } catch (error) {
      // The step may have closed without a word from the hub, whose last state would then keep it on the screen.
      if (await reloadLive()) setOutdated(received);
      throw error;
    }
  }

  if (!livesession) return failure ? <LiveFailure failure={failure} onRetry={refresh} /> : <LiveLoader />;
  const { isActive, step, ended } = liveView(livesession, livesessionstate);
  return children({
    ...source,
    livesession,
    livesessionstate,
    isActive,
    currentStep: step,
    currentStepEnded: ended,
    currentStepAnswers: mine.answers.filter(({ liveSessionStepId }) => liveSessionStepId === step?.id),
    onAddAnswer: step && ((answer) => answerStep(step.id, answer)),
    drafts,
  });
}
