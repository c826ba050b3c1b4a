/*
 * Renders a shortcut to the live's current step, with its number, its state and, if it takes
 * answers, how many there are. Everything is derived from the live on each render, and a click
 * only hands the step to the parent. Without a current step there is nothing to render, and a step
 * without a result counts 0 answers.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { LiveSession, LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import { currentStepOf, resultOf, stepsOf, takesAnswers } from './liveChanges.ts';

interface CurrentStepButtonProps {
  livesession: LiveSession;
  onSelectStep(step: LiveSessionStep): void;
}

/** Tells which step the phones show, and how many have answered, whatever step is open. It leads to that step. */
export function CurrentStepButton({ livesession, onSelectStep }: CurrentStepButtonProps) {
  const { translate } = useI18nResource();
  const step = currentStepOf(livesession);
  if (!step) return null;
  // `indexOf` compares identities, so the step has to be the very object in the live's list. The
  // third step has index 2 and is shown as 3.
  const number = translate('livesessionboard.stepnumber', { index: stepsOf(livesession).indexOf(step) + 1 });
  // One text serves as tooltip and as the icon's label, with a key of its own once the step has
  // ended.
  const state = translate(`livesessionboard.currentstep${step.isEnded ? '.ended' : ''}`);
  return (
    <button
      type="button"
      className={classNames('currentstepbutton plainbtn', step.isEnded && 'ended')}
      title={state}
      onClick={() => onSelectStep(step)}
    >
      <i className="velmar-radio" role="img" aria-label={state} />
      {number}
      {takesAnswers(step) && (
        <span>
          <i
            className="velmar-group"
            role="img"
            aria-label={translate('livesessionboard.closedquestion.nbanswers')}
          />{' '}
          {resultOf(step)?.total ?? 0}
        </span>
      )}
    </button>
  );
}
