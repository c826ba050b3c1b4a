import { useState } from 'react';
import { arraysEqual } from '#app/helpers/utils.ts';

/** A number that changes whenever one of the triggers does. */
export function useStamp(...triggers: unknown[]): number {
  const [last, setLast] = useState({ triggers, stamp: 0 });
  if (!arraysEqual(last.triggers, triggers)) setLast({ triggers, stamp: last.stamp + 1 });
  return last.stamp;
}
