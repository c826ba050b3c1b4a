/*
 * Draws one step as a card whose main button selects it and whose other controls depend on the
 * live: move and remove while it is stopped, start or end while it runs. An edit sends its request
 * to the datasource, gives settle a test that recognises the effect in a live, and gives attempt a
 * callback that updates the live shown on the board. Starting and ending a step go through
 * useStepCommand instead.
 */
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { LiveSession, LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import { ListActions } from '#modules/livesessioneditors/shared/ListActions.tsx';
import { moveItem, removeItem } from '#modules/livesessioneditors/shared/listEdits.ts';
import type { PanelProps } from '../boardTypes.ts';
import { resultOf, stepsOf } from '../liveChanges.ts';
import { StepLabel } from '../StepLabel.tsx';
import { endStep, startStep, useStepCommand } from '../useStepCommand.ts';

export interface SelectionProps {
  /** A step's id; undefined means the live's settings. */
  selectedstep: string | undefined;
  onSelectStep(step: LiveSessionStep | undefined): void;
}

export interface RemovalProps {
  /** Called when the user has removed a step. */
  onRemoved(step: LiveSessionStep): void;
}

interface StepItemProps extends PanelProps, SelectionProps, RemovalProps {
  step: LiveSessionStep;
  index: number;
}

const idsOf = (steps: LiveSessionStep[]) => steps.map(({ id }) => id);

function EditActions(props: StepItemProps) {
  const { datasource, livesession, attempt, settle, onUpdateLiveSession, onRemoved, step, index } = props;
  const steps = stepsOf(livesession);
  const show = (liveSessionSteps: LiveSessionStep[]) =>
    onUpdateLiveSession({ ...livesession, liveSessionSteps });

  function move(position: number) {
    // Holds the steps on screen until reorder replaces it with the list that it sends. The test
    // and the callback below read this variable, so both work with the order that was really sent.
    let moved = steps;
    async function reorder() {
      // The server takes the whole order, which colleagues change too.
      const latest = stepsOf(await datasource.getLiveSession());
      // The move is applied to the fresh order as an offset, not as a fixed position. If the step
      // is shown at index 2 and moved to 1, while a colleague has added a step ahead of it, from
      // is 3 and the target is 3 + 1 - 2 = 2, which is still one place up.
      const from = latest.findIndex(({ id }) => id === step.id);
      moved = moveItem(latest, latest[from] ?? step, from + position - index);
      await datasource.reorderSteps(idsOf(moved));
    }
    // The identity check keeps the test false until reorder has computed the new order; without
    // it, the old order would match itself and count as done. The template strings turn the id
    // lists into comma-joined text, because === on two arrays compares references.
    const isDone = (live: LiveSession) => moved !== steps && `${idsOf(stepsOf(live))}` === `${idsOf(moved)}`;
    return attempt(settle(reorder(), isDone), 'cannot reorder steps', () => show(moved));
  }
  function remove() {
    // The test looks only for the absence of the id, so a live from which a colleague has already
    // removed the step passes too. The list shown afterwards is cut from the steps of this render,
    // without fetching the live again.
    const request = settle(datasource.deleteStep(step.id), (live) => !idsOf(stepsOf(live)).includes(step.id));
    return attempt(request, 'cannot remove step', () => {
      onRemoved(step);
      return show(removeItem(steps, step));
    });
  }

  return <ListActions index={index} count={steps.length} onMove={move} onRemove={remove} />;
}

function RunButton(props: StepItemProps) {
  const { step, onSelectStep } = props;
  const { translate } = useI18nResource();
  const run = useStepCommand(props);
  const label = translate(
    step.isActive ? 'livesessionboard.actions.endstep' : 'livesessionboard.actions.startstep',
  );

  function toggle() {
    if (step.isActive) return run(endStep, step, 'cannot end step');
    // Selecting comes first, so the selection does not wait for the request. Ending a step leaves
    // the selection as it is.
    onSelectStep(step);
    return run(startStep, step, 'cannot start step');
  }

  return (
    <AsyncButton className="iconbtn" title={label} aria-label={label} onClick={toggle}>
      <i className={step.isActive ? 'velmar-player-stop' : 'velmar-player-play'} aria-hidden="true" />
    </AsyncButton>
  );
}

export function LiveSessionBoardStepItem(props: StepItemProps) {
  const { livesession, step, selectedstep, onSelectStep } = props;
  const { translateBag } = useI18nResource();
  const isSelected = step.id === selectedstep;
  // The count appears only while the live runs and the step has a result; a result without a total
  // shows 0.
  const result = resultOf(step);
  return (
    <li
      className={classNames(
        'boardcard stepitem card',
        step.isActive && 'currentstep',
        isSelected && 'selected',
      )}
    >
      <button
        type="button"
        className="stepitem-detail plainbtn"
        aria-current={isSelected}
        onClick={() => onSelectStep(step)}
      >
        <span className="stepitem-kind">
          <StepLabel livesession={livesession} step={step} />
        </span>
        <span className="stepitem-title">{translateBag(step.title)}</span>
        {livesession.isActive && result && (
          <span className="stepitem-status">
            <i className="velmar-group" aria-hidden="true" /> {result.total ?? 0}
          </span>
        )}
      </button>
      {livesession.isActive ? <RunButton {...props} /> : <EditActions {...props} />}
    </li>
  );
}
