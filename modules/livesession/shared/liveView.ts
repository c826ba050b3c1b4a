import type { LiveSession, LiveSessionState, LiveSessionStep, StepResult } from './liveRecords.ts';

export interface StepView {
  ended: boolean;
  result: StepResult | undefined;
}

export interface LiveView extends StepView {
  isActive: boolean;
  step: LiveSessionStep | undefined;
}

/** A state that names the step wins over the step's record, which dates from when the live was loaded. */
export function stepView(step: LiveSessionStep | undefined, state?: LiveSessionState | null): StepView {
  const detail = step && state?.detail?.liveSessionStepId === step.id ? state?.detail : undefined;
  return {
    ended: Boolean(detail ? detail.isEnded : step?.isEnded),
    result: detail?.data ?? step?.results?.[0]?.stepResult ?? undefined,
  };
}

/** What a live shows now, from its loaded definition and the last state message. */
export function liveView(live: LiveSession | null | undefined, state?: LiveSessionState | null): LiveView {
  const step = live?.liveSessionSteps?.find(({ id, isActive }) =>
    state ? id === state.detail?.liveSessionStepId : isActive,
  );
  return { isActive: Boolean(state?.detail?.isLiveActive ?? live?.isActive), step, ...stepView(step, state) };
}
