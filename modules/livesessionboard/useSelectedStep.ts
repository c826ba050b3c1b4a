import { useState } from 'react';
import { readTabText, writeTabText } from '#app/helpers/storage/keyValueStorage.ts';
import type { LiveSession } from '#modules/livesession/shared/liveRecords.ts';
import { currentStepOf, stepsOf } from './liveChanges.ts';

const settings = 'null';

/**
 * The selected step's id, or undefined for the live's settings. The tab remembers it; the default is the step that
 * the phones show, else the first one.
 */
export function useSelectedStep(live: LiveSession) {
  const storageKey = `liveCurrentStep${live.id}`;
  const [selection, setSelection] = useState(() => readTabText(storageKey));
  const steps = stepsOf(live);
  // While the live runs, there is nothing to show for its settings, or for a step that another board has removed.
  const isShown = live.isActive ? steps.some(({ id }) => id === selection) : selection !== undefined;
  const byDefault = currentStepOf(live) ?? steps[0];
  if (!isShown && byDefault) setSelection(byDefault.id);

  function select(stepId: string | undefined) {
    writeTabText(storageKey, stepId ?? settings);
    setSelection(stepId ?? settings);
  }
  return [selection === settings ? undefined : selection, select] as const;
}
