import { useContext, useLayoutEffect, useState } from 'react';
import { PopoverIsClosing } from '#app/components/overlays/PopoverContext.ts';
import { latestOnly } from '#app/helpers/async/latestOnly.ts';

/** Runs a request whose outcome is dropped once the modal closes, so that a dismissed wizard adds nobody. */
export function useLookUp() {
  const [lookUp] = useState(latestOnly);
  const isClosing = useContext(PopoverIsClosing);
  // A passive effect could run after the response.
  useLayoutEffect(() => (isClosing ? undefined : lookUp.cancel), [isClosing, lookUp]);
  return lookUp.run;
}
