/*
 * Draws the bar above a step's results, with the step's label and the buttons that act on it. The
 * state that `liveStepState` derives from the step picks at most one entry of a table, and a click
 * hands that entry's command and failure text to the runner from `useStepCommand`. Steps of the
 * open question kind also get a button that clears the question from the second screen.
 */
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { type LiveStepState, liveStepState } from '#modules/livesession/shared/liveRecords.ts';
import { StepLabel } from '../StepLabel.tsx';
import { endStep, reopenStep, type StepCommand, startStep, useStepCommand } from '../useStepCommand.ts';
import type { ManageProps } from './manageTypes.ts';

interface ManageButton {
  textKey: string;
  icon: string;
  command: StepCommand;
  failure: string;
}

/**
 * Partial, because a state may have no entry; the bar then leaves the button out.
 */
const buttons: Partial<Record<LiveStepState, ManageButton>> = {
  Waiting: {
    textKey: 'livesessionboard.actions.startstep',
    icon: 'velmar-player-play',
    command: startStep,
    failure: 'error activating step',
  },
  Running: {
    textKey: 'livesessionboard.actions.endstep',
    icon: 'velmar-player-stop',
    command: endStep,
    failure: 'error ending step',
  },
  Ended: {
    textKey: 'livesessionboard.actions.reopenstep',
    icon: 'velmar-rotate-ccw',
    command: reopenStep,
    failure: 'error reopening step',
  },
};

/**
 * Sends `showQuestion: null`, the counterpart of the card's show action, which sends the answer
 * itself under the same name.
 */
function OpenTextQuestionActions({ datasource, livesessionstep, attempt }: ManageProps) {
  const { id, stepKind } = livesessionstep;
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
  const { livesession, livesessionstep: step } = props;
  const run = useStepCommand(props);
  const button = buttons[liveStepState(step)];
  return (
    <div className="stepmanage-actions">
      <h2>
        <StepLabel livesession={livesession} step={step} />
      </h2>
      <OpenTextQuestionActions {...props} />
      {button && (
        <AsyncButton onClick={() => run(button.command, step, button.failure)}>
          <i className={button.icon} aria-hidden="true" />
          <AppTextLabel i18n={button.textKey} />
        </AsyncButton>
      )}
    </div>
  );
}
