import type { StepTransition } from '../stepDocuments.ts';

const defaultDuration = 1000;

/** The class of each phase, which gains "-active" once it moves, and the durations in milliseconds. */
export function getTransitionNames(transition: StepTransition | null | undefined) {
  const { enter, leave } = transition ?? {};
  const entering = `step-transition-${enter?.name || 'fade'}-enter`;
  return {
    appear: enter ? entering : 'step-transition-fade-appear',
    enter: entering,
    exit: `step-transition-${leave?.name || 'fade'}-exit`,
    timeout: { enter: enter?.timeout || defaultDuration, exit: defaultDuration },
  };
}
