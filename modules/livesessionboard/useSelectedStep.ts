import { useState } from 'react';
import { readTabText, writeTabText } from '#app/helpers/storage/keyValueStorage.ts';
import type { LiveSession } from '#modules/livesession/shared/liveRecords.ts';
import { stepsOf } from './liveChanges.ts';

const settings = 'null';

/** The selected step's id, or undefined for the live's settings. The tab remembers it; the default is the first step. */
export function useSelectedStep(live: LiveSession) {
  const storageKey = `liveCurrentStep${live.id}`;
  const [selection, setSelection] = useState(() => readTabText(storageKey));
  const [first] = stepsOf(live);
  if (selection === undefined && first) setSelection(first.id);

  function select(stepId: string | undefined) {
    writeTabText(storageKey, stepId ?? settings);
    setSelection(stepId ?? settings);
  }
  return [selection === settings ? undefined : selection, select] as const;
}
