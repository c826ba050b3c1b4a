/*
 * Chooses what the board shows for the selection, under a bar that carries the title and toggles
 * the list of steps. The steps are looked up in the live on each render, and the last version
 * found is remembered, so an open editor outlives its step. `content` tries its cases in order:
 * editor, empty state, results, settings, nothing. Whatever it returns goes inside the close
 * handler, whose ref lets the owner ask before it changes the selection.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { CanCloseHandler, type CanCloseHandlerProps } from '#app/components/overlays/CanCloseHandler.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import type { LiveSessionState, LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import { LiveSessionBoardStepEdit } from '#modules/livesessioneditors/shared/step/LiveSessionBoardStepEdit.tsx';
import { CurrentStepButton } from './CurrentStepButton.tsx';
import { stateOfStep, stepsOf } from './liveChanges.ts';
import { LiveSessionBoardStepManage } from './manage/LiveSessionBoardStepManage.tsx';
import { StepLabel } from './StepLabel.tsx';
import { LiveEditor, type LiveEditorProps } from './settings/LiveEditor.tsx';
import { AddStepButton } from './steplist/AddStepButton.tsx';

export interface StepDetailProps extends LiveEditorProps {
  /** Its `canClose` asks the open editor's leave guard. */
  ref: CanCloseHandlerProps['ref'];
  /** Undefined selects the live's settings. */
  stepid: string | undefined;
  /** The user has removed the selected step here. */
  isRemovedHere: boolean;
  currentState: LiveSessionState | undefined;
  showItems: boolean;
  onShowItems(show: boolean): void;
  onSelectStep(step: LiveSessionStep): void;
  onRestored(stepId: string): void;
}

/** The selected step's results while the live runs; its editor, or the live's, while it is stopped. */
export function LiveSessionBoardStepDetail(all: StepDetailProps) {
  // The password is taken out here so that the spread of `props` doesn't hand it to the step
  // views; only the live's own editor gets it.
  const { ref, stepid, isRemovedHere, currentState, livesessionPassword, ...rest } = all;
  const { showItems, onShowItems, onSelectStep, onRestored, ...props } = rest;
  const { livesession, eventid } = props;
  const { translate } = useI18nResource();
  const steps = stepsOf(livesession);
  const step = steps.find(({ id }) => id === stepid);
  const [lastKnown, setLastKnown] = useState(step);
  // Setting state while rendering makes React render again at once. The comparison stops that from
  // looping, and when the step disappears, the last version stays.
  if (step && step !== lastKnown) setLastKnown(step);
  // When a colleague removes the step, `step` is undefined and the remembered version is edited
  // on. When the user removed it here, there is nothing left to edit.
  const edited = step ?? (isRemovedHere ? undefined : lastKnown);
  const stepState = useMemo(
    () => step && stateOfStep(step, currentState, eventid),
    [step, currentState, eventid],
  );

  function content(): { title?: ReactNode; body?: ReactNode } {
    // Comes before the check for an empty list: if a colleague removes the only step, its editor
    // must stay although no steps are left.
    if (!livesession.isActive && edited) {
      return {
        title: step && <StepLabel livesession={livesession} step={step} />,
        body: (
          <>
            {!step && (
              <p role="alert">
                <AppTextLabel i18n="livesessionboard.removedstep" />
              </p>
            )}
            {/* Keeps what is being typed when a colleague removes the step. */}
            <LiveSessionBoardStepEdit
              {...props}
              livesessionstep={edited}
              onRestored={step ? undefined : onRestored}
            />
          </>
        ),
      };
    }
    // Holds for a running live as well as a stopped one, and comes before the settings, so a live
    // without steps offers the button first.
    if (steps.length === 0) {
      const add = (
        <AddStepButton {...props}>
          <AppTextLabel i18n="actions.add" />
        </AddStepButton>
      );
      return { body: <EmptyState icon="velmar-presentation" i18n="livesessionboard.nosteps" action={add} /> };
    }
    if (step) {
      return {
        title: <StepLabel livesession={livesession} step={step} />,
        body: <LiveSessionBoardStepManage {...props} livesessionstep={step} currentState={stepState} />,
      };
    }
    // Either the selected id is no longer in the live, or the live runs with nothing selected. The
    // bar and the close handler are still rendered, only without content.
    if (stepid !== undefined || livesession.isActive) return {};
    return {
      title: <AppTextLabel i18n="livesessionboard.liveeditor.title" />,
      body: <LiveEditor {...props} livesessionPassword={livesessionPassword} />,
    };
  }

  const { title, body } = content();
  return (
    <div className="livesessionboard-stepdetail">
      <div className="stepdetail-bar">
        <button
          type="button"
          className="stepdetail-header plainbtn"
          aria-expanded={showItems}
          onClick={() => onShowItems(!showItems)}
        >
          <i className="velmar-list" role="img" aria-label={translate('livesessionboard.steps')} />
          <span>{title}</span>
        </button>
        <CurrentStepButton livesession={livesession} onSelectStep={onSelectStep} />
      </div>
      <div className="stepdetail-body">
        <CanCloseHandler ref={ref}>{body}</CanCloseHandler>
      </div>
    </div>
  );
}
