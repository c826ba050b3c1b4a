import type {
  LiveSession,
  LiveSessionState,
  LiveSessionStep,
} from '#modules/livesession/shared/liveRecords.ts';

export const stepsOf = (live: LiveSession): LiveSessionStep[] => live.liveSessionSteps ?? [];

const activeStepOf = (live: LiveSession) => stepsOf(live).find((step) => step.isActive);

/** The step that the phones show. */
export const currentStepOf = (live: LiveSession) => (live.isActive ? activeStepOf(live) : undefined);

export const takesAnswers = ({ stepKind }: LiveSessionStep) => stepKind !== 'Display';

/** The current step, while attendees can answer it. */
export function openVoteOf(live: LiveSession): LiveSessionStep | undefined {
  const step = currentStepOf(live);
  return step && !step.isEnded && takesAnswers(step) ? step : undefined;
}

export const resultOf = (step: LiveSessionStep) => step.results?.[0]?.stepResult;

/** A copy of the live with `newStep` in the place of `oldStep`, which is found by identity. */
export function updateStep(
  live: LiveSession,
  oldStep: LiveSessionStep,
  newStep: LiveSessionStep,
): LiveSession {
  return { ...live, liveSessionSteps: stepsOf(live).map((step) => (step === oldStep ? newStep : step)) };
}

export function withCurrentStep(live: LiveSession, step: LiveSessionStep): LiveSession {
  const former = activeStepOf(live);
  const started = updateStep(live, step, { ...step, isActive: true, isEnded: false });
  return former ? updateStep(started, former, { ...former, isActive: false }) : started;
}

/** The live with the state's results, or the same live when the state doesn't name its active step. */
export function withResults(live: LiveSession, state: LiveSessionState | undefined): LiveSession {
  const step = activeStepOf(live);
  if (!step || state?.detail?.liveSessionStepId !== step.id) return live;
  return updateStep(live, step, { ...step, results: [{ stepResult: state.detail.data }] });
}

/** Whether the state has as many answers as a live that was loaded after it. */
export function hasLatestTotal(live: LiveSession, state: LiveSessionState | undefined): boolean {
  const step = stepsOf(live).find(({ id }) => id === state?.detail?.liveSessionStepId);
  return step !== undefined && resultOf(step)?.total === state?.detail?.data?.total;
}

/** Whether the state says what the live already does, apart from the results. */
export function bringsOnlyResults(live: LiveSession, { detail }: LiveSessionState): boolean {
  const step = activeStepOf(live);
  return (
    step !== undefined &&
    detail?.liveSessionStepId === step.id &&
    Boolean(detail.isEnded) === Boolean(step.isEnded) &&
    Boolean(detail.isLiveActive) === Boolean(live.isActive)
  );
}

/** The last state if it names the step, else one built from the step's stored results. */
export function stateOfStep(
  step: LiveSessionStep,
  state: LiveSessionState | undefined,
  eventid: string,
): LiveSessionState | undefined {
  if (state?.detail?.liveSessionStepId === step.id) return state;
  const [result] = step.results ?? [];
  return (
    result && {
      eventid,
      livesessionid: step.liveSessionId,
      detail: { data: result.stepResult, isEnded: step.isEnded, liveSessionStepId: step.id },
    }
  );
}
