/*
 * Names a step by its place in the live, counted from 1, and by its kind.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { LiveSession, LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import { stepsOf } from './liveChanges.ts';

/** "Step 2 (closed question)". */
export function StepLabel({ livesession, step }: { livesession: LiveSession; step: LiveSessionStep }) {
  const { translate } = useI18nResource();
  // `indexOf` compares references, so the step must come from this live's own list; a copy would
  // get number 0.
  const number = translate('livesessionboard.stepnumber', { index: stepsOf(livesession).indexOf(step) + 1 });
  const kind = translate(
    `livesessionboard.stepkind.${step.stepKind?.toLowerCase()}`,
    undefined,
    step.stepKind,
  );
  return `${number} (${kind})`;
}
