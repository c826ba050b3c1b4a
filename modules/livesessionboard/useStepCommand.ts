import { confirmModal } from '#app/components/overlays/confirmModal.tsx';
import type { LiveSession, LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import type { PanelProps } from './boardTypes.ts';
import { openVoteOf, updateStep, withCurrentStep } from './liveChanges.ts';

export interface StepCommand {
  request: 'setCurrentStep' | 'endCurrentStep' | 'reopenCurrentStep';
  patch(live: LiveSession, step: LiveSessionStep): LiveSession;
}

export const startStep: StepCommand = { request: 'setCurrentStep', patch: withCurrentStep };

export const endStep: StepCommand = {
  request: 'endCurrentStep',
  patch: (live, step) => updateStep(live, step, { ...step, isEnded: true }),
};

export const reopenStep: StepCommand = {
  request: 'reopenCurrentStep',
  patch: (live, step) => updateStep(live, step, { ...step, isEnded: false }),
};

/** Asks before an action that takes a step away from the attendees who are answering it. */
export async function mayInterrupt({
  popovermgr,
  livesession,
}: Pick<PanelProps, 'popovermgr' | 'livesession'>) {
  const texts = { title: 'livesessionboard.interrupt', message: 'livesessionboard.interrupt.message' };
  return !openVoteOf(livesession) || confirmModal(popovermgr, texts);
}

/** Returns a function that runs a command on a step, and shows its effect even if the hub is out of reach. */
export function useStepCommand(props: PanelProps) {
  const { datasource, livesession, onUpdateLiveSession, attempt } = props;
  return async (command: StepCommand, step: LiveSessionStep, failure: string, onStart?: () => void) => {
    if (command === startStep && !(await mayInterrupt(props))) return;
    onStart?.();
    await attempt(datasource[command.request](step.id), failure, () =>
      onUpdateLiveSession(command.patch(livesession, step)),
    );
  };
}
