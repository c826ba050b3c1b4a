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
  const { liveSessionStepId, data } = state?.detail ?? {};
  if (!step || !data || liveSessionStepId !== step.id) return live;
  return updateStep(live, step, { ...step, results: [{ stepResult: data }] });
}

/** How many answers more the state counts than the live, for the step that it names. */
export function answerLead(live: LiveSession, state: LiveSessionState | undefined): number {
  const step = stepsOf(live).find(({ id }) => id === state?.detail?.liveSessionStepId);
  return step ? (state?.detail?.data?.total ?? 0) - (resultOf(step)?.total ?? 0) : Number.NaN;
}

/** Whether the state says what the live already does, apart from the results. */
export function bringsOnlyResults(live: LiveSession, { detail }: LiveSessionState): boolean {
  const step = activeStepOf(live);
  return (
    step !== undefined &&
    detail?.liveSessionStepId === step.id &&
    Boolean(detail.isEnded) === Boolean(step.isEnded) &&
    Boolean(detail.isLiveActive ?? live.isActive) === Boolean(live.isActive)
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
