/*
 * Describes the commands on a step as data, and runs them through one hook. A command names the
 * datasource method to call, the change to show in the live and the test that recognises its
 * effect. The hook sends the step's id, hands the test to settle and applies the change in the
 * callback given to attempt.
 */
import {
  type LiveSession,
  type LiveSessionStep,
  liveStepState,
} from '#modules/livesession/shared/liveRecords.ts';
import type { PanelProps } from './boardTypes.ts';
import { stepsOf, updateStep, withCurrentStep } from './liveChanges.ts';

/**
 * The request is used as a key of the datasource and called with the step's id alone, so a new
 * command needs a method of that shape.
 */
export interface StepCommand {
  request: 'setCurrentStep' | 'endCurrentStep' | 'reopenCurrentStep';
  patch(live: LiveSession, step: LiveSessionStep): LiveSession;
  /** Whether the step's record shows the command's effect. */
  isDone(step: LiveSessionStep): boolean;
}

const isRunning = (step: LiveSessionStep) => liveStepState(step) === 'Running';

export const startStep: StepCommand = {
  request: 'setCurrentStep',
  patch: withCurrentStep,
  isDone: isRunning,
};

export const endStep: StepCommand = {
  request: 'endCurrentStep',
  patch: (live, step) => updateStep(live, step, { ...step, isEnded: true }),
  isDone: (step) => Boolean(step.isEnded),
};

export const reopenStep: StepCommand = {
  request: 'reopenCurrentStep',
  patch: (live, step) => updateStep(live, step, { ...step, isEnded: false }),
  isDone: isRunning,
};

/** Returns a function that runs a command on a step, and shows its effect even if the hub is out of reach. */
export function useStepCommand(props: PanelProps) {
  const { datasource, livesession, onUpdateLiveSession, attempt, settle } = props;
  return (command: StepCommand, step: LiveSessionStep, failure: string) => {
    // A live that no longer contains the step does not pass, whatever the command.
    const isDone = (live: LiveSession) =>
      stepsOf(live).some((record) => record.id === step.id && command.isDone(record));
    return attempt(settle(datasource[command.request](step.id), isDone), failure, () =>
      onUpdateLiveSession(command.patch(livesession, step)),
    );
  };
}
