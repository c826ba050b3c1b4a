import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import {
  type LiveSession,
  type LiveSessionStep,
  type LiveStepState,
  liveStepState,
} from '#modules/livesession/shared/liveRecords.ts';
import { useAttempt } from '#modules/livesessioneditors/shared/useAttempt.ts';
import { updateStep, withCurrentStep } from '../liveChanges.ts';
import { StepLabel } from '../StepLabel.tsx';
import type { ManageProps } from './manageTypes.ts';

interface StepCommand {
  textKey: string;
  icon: string;
  request: 'setCurrentStep' | 'endCurrentStep' | 'reopenCurrentStep';
  failure: string;
  patch(live: LiveSession, step: LiveSessionStep): LiveSession;
}

const commands: Partial<Record<LiveStepState, StepCommand>> = {
  Waiting: {
    textKey: 'livesessionboard.actions.startstep',
    icon: 'velmar-player-play',
    request: 'setCurrentStep',
    failure: 'error activating step',
    patch: withCurrentStep,
  },
  Running: {
    textKey: 'livesessionboard.actions.endstep',
    icon: 'velmar-player-stop',
    request: 'endCurrentStep',
    failure: 'error ending step',
    patch: (live, step) => updateStep(live, step, { ...step, isEnded: true }),
  },
  Ended: {
    textKey: 'livesessionboard.actions.reopenstep',
    icon: 'velmar-rotate-ccw',
    request: 'reopenCurrentStep',
    failure: 'error reopening step',
    patch: (live, step) => updateStep(live, step, { ...step, isEnded: false }),
  },
};

function OpenTextQuestionActions({ datasource, livesessionstep: { id, stepKind } }: ManageProps) {
  const attempt = useAttempt();
  if (stepKind !== 'OpenTextQuestion') return null;
  return (
    <AsyncButton
      className="lightbtn"
      onClick={() =>
        attempt(datasource.sendToSecondScreen(id, { showQuestion: null }), 'cannot hide question')
      }
    >
      <AppTextLabel i18n="livesessionboard.hidequestion" />
    </AsyncButton>
  );
}

export function LiveSessionBoardStepManageActions(props: ManageProps) {
  const { datasource, livesession, livesessionstep: step, onUpdateLiveSession } = props;
  const attempt = useAttempt();
  const command = commands[liveStepState(step)];
  const run = ({ request, failure, patch }: StepCommand) =>
    attempt(datasource[request](step.id), failure, () => onUpdateLiveSession(patch(livesession, step)));
  return (
    <div className="stepmanage-actions">
      <h2>
        <StepLabel livesession={livesession} step={step} />
      </h2>
      <OpenTextQuestionActions {...props} />
      {command && (
        <AsyncButton onClick={() => run(command)}>
          <i className={command.icon} aria-hidden="true" />
          <AppTextLabel i18n={command.textKey} />
        </AsyncButton>
      )}
    </div>
  );
}
